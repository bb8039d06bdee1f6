using System;

namespace Engine.Drawing;

/// <summary>
/// What a picture was like when somebody last asked, for those who work on it on another thread while it is painted on. Only what has
/// been painted since is copied, so nobody waits for a large picture because of a small stroke.
/// </summary>
public sealed class TextureCopy(RenderTexture original)
{
    private int _version = -1;

    public Texture Texture { get; } = Texture.NewUnpainted(original.Width, original.Height, original.Name);

    public bool IsOf(RenderTexture texture) => original == texture;

    public void Update()
    {
        original.ReadBack();
        var (first, count) = original.FindChangedRows(_version);
        Array.Copy(original.Pixels, first * original.Width, Texture.Pixels, first * original.Width, count * original.Width);
        _version = original.Version;
    }
}
