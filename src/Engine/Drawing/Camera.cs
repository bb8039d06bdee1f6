using System;
using System.Collections.Generic;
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
    private static readonly List<Camera> s_all = [];

    /// <summary>All cameras that are switched on, in the order in which they draw.</summary>
    public static IReadOnlyList<Camera> All
    {
        get
        {
            // Few, and nearly always in order already.
            for (var i = 1; i < s_all.Count; i++)
            {
                for (var j = i; j > 0 && s_all[j].Order < s_all[j - 1].Order; j--)
                {
                    (s_all[j], s_all[j - 1]) = (s_all[j - 1], s_all[j]);
                }
            }
            return s_all;
        }
    }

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

    /// <summary>The camera's part of the window, from 0 to 1.</summary>
    [Authored]
    public Rect Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>Draws here instead of into the window.</summary>
    [Authored]
    public RenderTexture? Target { get; set; }

    /// <summary>Layers whose things leave a mark where they shine by themselves, for effects to find: the less alpha, the more shine.</summary>
    public int ShineMask { get; set; }

    /// <summary>Applied in this order to each of its pictures. Without a window there are none.</summary>
    public List<IPictureEffect> Effects { get; } = [];

    /// <summary>The width of what it sees by its height. It follows the picture's shape, unless somebody sets another, until that is set to 0.</summary>
    public float Aspect
    {
        get => field > 0 ? field : PixelRect.Height > 0 ? PixelRect.Width / PixelRect.Height : 1;
        set;
    }

    /// <summary>The camera's part of its target or the window, in pixels.</summary>
    public Rect PixelRect
    {
        get
        {
            float width = IfAlive(Target)?.Width ?? Device.Window.Width, height = IfAlive(Target)?.Height ?? Device.Window.Height;
            Vector2 min = Viewport.Min, max = Viewport.Max;
            // In whole pixels, so that neighbours leave no gap between them.
            return Rect.FromCorners(new Vector2(MathF.Round(min.X * width), MathF.Round(min.Y * height)), new Vector2(MathF.Round(max.X * width), MathF.Round(max.Y * height)));
        }
    }

    /// <summary>From the world into the picture, -1 to 1.</summary>
    internal Projection Projection
        => (IsOrthographic ? Projection.Flat(OrthographicSize, Aspect, Near, Far) : Projection.Perspective(FieldOfView, Aspect, Near, Far)).After(View);

    // The scale of the camera's object must not change the picture.
    private Matrix View => Matrix.Place(Transform.Position, Transform.Rotation, Vector3.One).Inverse;

    // In all of these z is the distance before the camera, in world units.

    public Vector3 WorldToViewport(Vector3 point)
    {
        var local = View.Point(point);
        var half = HalfHeightAt(local.Z);
        return new Vector3(0.5f + local.X / (2 * half * Aspect), 0.5f + local.Y / (2 * half), local.Z);
    }

    public Vector3 ViewportToWorld(Vector3 point)
    {
        var half = HalfHeightAt(point.Z);
        var local = new Vector3((point.X - 0.5f) * 2 * half * Aspect, (point.Y - 0.5f) * 2 * half, point.Z);
        return Transform.Position + Transform.Rotation * local;
    }

    public Vector3 WorldToScreen(Vector3 point)
    {
        var viewport = WorldToViewport(point);
        var area = PixelRect;
        return new Vector3(area.X + viewport.X * area.Width, area.Y + viewport.Y * area.Height, viewport.Z);
    }

    public Vector3 ScreenToWorld(Vector3 point) => ViewportToWorld(ScreenToViewport(point));

    public Vector3 ScreenToViewport(Vector3 point)
    {
        var area = PixelRect;
        return new Vector3((point.X - area.X) / area.Width, (point.Y - area.Y) / area.Height, point.Z);
    }

    /// <summary>Starts at the near plane.</summary>
    public Ray ViewportToRay(Vector2 point)
    {
        var start = ViewportToWorld(new Vector3(point.X, point.Y, Near));
        return new Ray(start, IsOrthographic ? Transform.Forward : start - Transform.Position);
    }

    public Ray ScreenToRay(Vector2 point) => ViewportToRay((Vector2)ScreenToViewport((Vector3)point));

    /// <summary>Whether a part of a box is in the picture.</summary>
    public bool Sees(Bounds bounds) => new Frustum(Projection).Sees(bounds);

    /// <summary>Makes one picture now, whether it is switched on or not.</summary>
    public void Render() => Picture.DrawAlone(this);

    internal static void Reset() => s_all.Clear();

    protected internal override void OnEnabled() => s_all.Add(this);

    protected internal override void OnDisabled() => s_all.Remove(this);

    private float HalfHeightAt(float distance)
        => IsOrthographic ? OrthographicSize : MathF.Max(MathF.Abs(distance), 1e-5f) * MathF.Tan(FieldOfView * Maths.RadiansPerDegree / 2);
}
