using System;

namespace Engine.Drawing;

/// <summary>
/// A copy of a texture for another thread, which can work on it while the original is painted on. Only changed rows are
/// copied each time, so a small stroke on a large picture takes little time.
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
