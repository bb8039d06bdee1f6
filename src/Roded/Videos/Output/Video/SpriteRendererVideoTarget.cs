using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Videos.Output.Video;

/// <summary>Shows a film in a sprite of the interface, which is hidden before the first picture.</summary>
public sealed class SpriteRendererVideoTarget : RendererVideoTarget
{
    private RectTransform _rectTransform;
    private SpriteRenderer _spriteRenderer;

    protected override void OnCreated()
    {
        if (GetRenderer() is not { } renderer)
        {
            return;
        }
        (_rectTransform, _spriteRenderer) = (renderer.Transform as RectTransform, renderer as SpriteRenderer);
        IfAlive(_rectTransform)?.LocalScale = Vector3.Zero;
        if (renderer.SharedMaterials.Count == 0)
        {
            renderer.Material = new Material(Shader.Find("Sprite"));
        }
        // The film takes the place of its texture.
        IfAlive(_spriteRenderer)?.Sprite = new Sprite { Texture = new Texture(1, 1), Area = new Rect(0, 0, 1, 1), PixelsPerUnit = 1 };
    }

    protected override Vector2 GetTargetSize() => Alive(_rectTransform) ? _rectTransform.Rect.Size : Vector2.Zero;

    protected override void SetScaledSize(Vector2 size) => IfAlive(_rectTransform)?.LocalScale = new Vector3(size.X, size.Y, 0);
}
