using Engine.Drawing;
using Engine.Objects;
using Engine.Screen;
using Roded.Extensions;

namespace ZARQ.GameScene;

/// <summary>Covers the change of place with a picture that it is given: of the place that is left, say.</summary>
public class ScreenShotLoadingScreen : AnimationLoadingScreen
{
    [Authored, Needed]
    private Image m_Renderer;

    /// <summary>A render texture is its own from now on, and goes when the screen has gone.</summary>
    public void SetTexture(Texture texture) => m_Renderer.Sprite = texture.ToSprite();

    protected override void OnHidden()
    {
        var shown = m_Renderer.Sprite;
        base.OnHidden();
        // A listener may have shown the screen again, which then still needs its picture.
        if (!IsShowingOrShown && Alive(shown) && shown.Texture is RenderTexture texture)
        {
            Destroy(texture);
        }
    }
}
