using System;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>A picture of which one knows only how large it is, until somebody asks for a pixel: where nobody draws, hardly anybody does.</summary>
internal sealed class UnseenTexture(int width, int height, string name, Func<Texture> decode) : Texture(width, height, name, null)
{
    private protected override Color32[] MakePixels() => decode().Pixels;
}
