using Engine.Objects;
using Roded.UI.Utilities;

namespace Roded.Videos.UI;

/// <summary>A control over a film, which appears and disappears.</summary>
public class VideoPlayerControl : SceneComponent
{
    [Authored]
    private GraphicFader _graphicFader;

    public bool IsEnabled { set => SetEnabled(value); }

    public void SetEnabled(bool isEnabled)
    {
        if (!Alive(_graphicFader))
        {
            return;
        }
        if (isEnabled)
        {
            _graphicFader.FadeIn();
        }
        else
        {
            _graphicFader.FadeOut();
        }
    }
}
