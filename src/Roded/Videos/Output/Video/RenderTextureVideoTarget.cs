using Engine.Drawing;
using Engine.Films;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Videos.Output.Video;

/// <summary>A texture that anything may wear. With the film's shape comes a new one, of which <see cref="VideoTarget.Modified"/> tells.</summary>
public sealed class RenderTextureVideoTarget : VideoTarget
{
    [Authored]
    private RenderTexture _texture;

    public override VideoRenderMode RenderMode => VideoRenderMode.RenderTexture;

    [AliveOrNull]
    public RenderTexture TargetTexture { get => IfAlive(_texture); set => SetTargetTexture(value); }

    public void SetTargetTexture(RenderTexture texture)
    {
        _texture = texture;
        NotifyModified();
    }

    protected override Vector2 GetTargetSize() => Alive(_texture) ? new Vector2(_texture.Width, _texture.Height) : Vector2.Zero;

    protected override void SetScaledSize(Vector2 size)
    {
        var (width, height) = ((int)size.X, (int)size.Y);
        if (Alive(_texture) && width > 0 && height > 0 && (width != _texture.Width || height != _texture.Height))
        {
            SetTargetTexture(new RenderTexture(width, height, _texture.Name));
        }
    }
}
