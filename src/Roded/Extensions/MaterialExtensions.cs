using Engine.Drawing;

namespace Roded.Extensions;

/// <summary>Says how a material mixes with what lies behind it.</summary>
public static class MaterialExtensions
{
    public static void SetSrcBlendMode(this Material self, int blendMode)
    {
        ThrowIfMissing(self);
        self.SetInt("_SrcBlend", blendMode);
    }

    public static void SetDstBlendMode(this Material self, int blendMode)
    {
        ThrowIfMissing(self);
        self.SetInt("_DstBlend", blendMode);
    }
}
