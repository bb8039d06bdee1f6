using Engine.Objects;
using Roded.UI.Utilities;

namespace ZARQ.UI;

/// <summary>Lets graphics come softly each time they are shown.</summary>
public sealed class FadesIn : SceneComponent
{
    [Authored]
    private GraphicFader _fader;

    protected override void OnEnabled()
    {
        _fader.SetAlpha(0);
        _fader.FadeIn();
    }
}
