using Engine.Numbers;
using Engine.Objects;

namespace Roded.Extensions;

/// <summary>Sizes things of the interface, however they are anchored.</summary>
public static class RectTransformExtensions
{
    public static void SetSize(this RectTransform self, Vector2 size) => self.SetSizeWithCurrentAnchors(size);

    public static void SetSizeWithCurrentAnchors(this RectTransform self, Vector2 size)
    {
        ThrowIfMissing(self);
        self.SizeDelta += size - self.Rect.Size;
    }
}
