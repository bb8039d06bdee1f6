/*
 * Converts points by the part of the window that the camera's viewport covers.
 * GetPixelRectInvariant works out that rectangle in pixels, and the screen and viewport
 * conversions shift and scale by it. The world and ray methods go through viewport coordinates and
 * leave the projection to the camera.
 */
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;

namespace Roded.Extensions;

/// <summary>Leads between the screen and the world as if the camera drew to the screen, wherever it draws now.</summary>
public static class CameraExtensions
{
    public static Rect GetPixelRectInvariant(this Camera self)
    {
        ThrowIfMissing(self);
        var part = self.Viewport;
        return new Rect(part.X * Window.Width, part.Y * Window.Height, part.Width * Window.Width, part.Height * Window.Height);
    }

    public static float GetAspectInvariant(this Camera self)
    {
        var area = self.GetPixelRectInvariant();
        return area.Width / area.Height;
    }

    public static Vector3 ScreenToViewportPointInvariant(this Camera self, Vector3 point)
    {
        var area = self.GetPixelRectInvariant();
        // Undoes ViewportToScreenPointInvariant: in an area that starts at 100 and is 800 wide, an
        // X of 500 gives 0.5. Z passes through unscaled.
        return new Vector3((point.X - area.X) / area.Width, (point.Y - area.Y) / area.Height, point.Z);
    }

    public static Vector3 ViewportToScreenPointInvariant(this Camera self, Vector3 point)
    {
        var area = self.GetPixelRectInvariant();
        return new Vector3(area.X + point.X * area.Width, area.Y + point.Y * area.Height, point.Z);
    }

    public static Vector3 ScreenToWorldPointInvariant(this Camera self, Vector3 point)
        => self.ViewportToWorld(self.ScreenToViewportPointInvariant(point));

    public static Vector3 WorldToScreenPointInvariant(this Camera self, Vector3 point)
    {
        ThrowIfMissing(self);
        return self.ViewportToScreenPointInvariant(self.WorldToViewport(point));
    }

    /// <summary>
    /// The point becomes a Vector3 only to share the conversion; the cast back drops Z again.
    /// </summary>
    public static Ray ScreenPointToRayInvariant(this Camera self, Vector2 point)
        => self.ViewportToRay((Vector2)self.ScreenToViewportPointInvariant((Vector3)point));
}
