using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

public enum CameraClear
{
    Sky,
    Color,
    DepthOnly,
    Nothing,
}

/// <summary>Looks at the scene and makes a picture of it. Several can share the window; a lower order is drawn first.</summary>
public sealed class Camera : SceneComponent
{
    [Authored]
    public bool IsOrthographic { get; set; }

    /// <summary>Half the height it sees, in world units, when orthographic.</summary>
    [Authored]
    public float OrthographicSize { get; set; } = 5;

    /// <summary>From bottom to top, in degrees.</summary>
    [Authored]
    public float FieldOfView { get; set; } = 50;

    [Authored]
    public float Near { get; set; } = 0.1f;

    [Authored]
    public float Far { get; set; } = 400;

    [Authored]
    public float Order { get; set; }

    /// <summary>Bits of the layers it sees.</summary>
    [Authored]
    public int LayerMask { get; set; } = -1;

    [Authored]
    public CameraClear Clear { get; set; }

    [Authored]
    public Color Background { get; set; } = Color.Black;

    /// <summary>Its part of the window, 0 to 1.</summary>
    [Authored]
    public Rect Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>Draws here instead of into the window.</summary>
    [Authored]
    public RenderTexture? Target { get; set; }

    public float Aspect => PixelRect.Width / PixelRect.Height;

    /// <summary>Its part of the target or window, in pixels.</summary>
    public Rect PixelRect
    {
        get
        {
            float width = IfAlive(Target)?.Width ?? Device.Window.Width, height = IfAlive(Target)?.Height ?? Device.Window.Height;
            return new Rect(Viewport.X * width, Viewport.Y * height, Viewport.Width * width, Viewport.Height * height);
        }
    }

    // In all of these z is the distance before the camera, in world units.
    public Vector3 WorldToViewport(Vector3 point) => default;
    public Vector3 ViewportToWorld(Vector3 point) => default;
    public Vector3 WorldToScreen(Vector3 point) => default;
    public Vector3 ScreenToWorld(Vector3 point) => default;
    public Ray ViewportToRay(Vector2 point) => default;
    public Ray ScreenToRay(Vector2 point) => default;

    /// <summary>Whether any of a box is inside what it sees.</summary>
    public bool Sees(Bounds bounds) => false;

    /// <summary>Makes one picture now, whether it is switched on or not.</summary>
    public void Render()
    {
    }
}
