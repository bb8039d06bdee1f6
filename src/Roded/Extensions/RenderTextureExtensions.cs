using Engine.Drawing;
using Engine.Numbers;

namespace Roded.Extensions;

/// <summary>Clears textures into which cameras draw, and copies their pictures.</summary>
public static class RenderTextureExtensions
{
    public static void Clear(this RenderTexture self) => self.Clear(true, true, Color.Clear);

    public static void Clear(this RenderTexture self, bool clearDepth, bool clearColor, Color backgroundColor, float depth = 1)
    {
        ThrowIfMissing(self);
        if (clearColor)
        {
            self.Clear(backgroundColor);
        }
        if (clearDepth)
        {
            self.ClearDepth(depth);
        }
    }

    /// <summary>A picture of its own that stays when the render texture is drawn into again.</summary>
    public static Texture ToTexture2D(this RenderTexture self)
    {
        ThrowIfMissing(self);
        self.ReadBack();
        var copy = new Texture(self.Width, self.Height, self.Name);
        self.Pixels.CopyTo(copy.Pixels, 0);
        return copy;
    }
}
