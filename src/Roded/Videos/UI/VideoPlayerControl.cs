using Engine.Objects;
using Roded.UI.Utilities;

namespace Roded.Videos.UI;

/// <summary>Something to touch while a film plays, which comes and goes.</summary>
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
