using Engine.Objects;
using Roded.Flow;
using Roded.UI.Utilities;

namespace ZARQ.UI;

/// <summary>Lets graphics come softly each time they are shown, and go with the popup that lies on them.</summary>
public sealed class FadesWithPopup : SceneComponent
{
    [Authored, Needed]
    private GraphicFader _fader;

    private bool _isLeaving;

    protected override void OnEnabled()
    {
        _isLeaving = false;
        _fader.SetAlpha(0);
        _fader.FadeIn();
    }

    protected override void OnFrame()
    {
        var isLeaving = FlowManager.Existing?.CurrentView is { State: ViewStateId.Closing or ViewStateId.Closed };
        if (isLeaving == _isLeaving)
        {
            return;
        }
        _isLeaving = isLeaving;
        if (isLeaving)
        {
            _fader.FadeOut();
        }
        else
        {
            // Another popup has replaced the first one.
            _fader.FadeIn();
        }
    }
}
