using System.Collections.Generic;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Layout;

namespace Engine.Screen;

public enum CanvasMode
{
    /// <summary>Over everything, in the size of the window.</summary>
    Overlay,

    /// <summary>Fills the view of a camera at a distance before it.</summary>
    Camera,

    /// <summary>The canvas is an object in the world.</summary>
    World,
}

/// <summary>Holds the flat parts of the interface and draws them in hierarchy order. One inside another is only a part of it.</summary>
public sealed class Canvas : CanvasComponent, IFlatSource
{
    private static readonly List<Canvas> s_all = [];

    // Signs in the world, of which there are many, have nothing to do in a frame but those that look different now.
    private static readonly List<Canvas> s_fitted = [];
    private static List<Canvas> s_stale = [];
    private static List<Canvas> s_building = [];

    private readonly CanvasBatches _batches = new();
    private CanvasMode _mode;
    private Camera? _camera;
    private bool _isStale;

    static Canvas()
    {
        RectTransform.Resized = LayoutPass.Resized;
        RectTransform.Rearranged = static place =>
        {
            LayoutPass.Mark(place);
            MarkStale(place);
        };
    }

    [Authored]
    public CanvasMode Mode
    {
        get => _mode;
        set
        {
            _mode = value;
            ListFitted();
            FitToView();
        }
    }

    [Authored]
    public Camera? Camera
    {
        get => _camera;
        set
        {
            _camera = value;
            FitToView();
        }
    }

    /// <summary>Higher ones lie on top.</summary>
    [Authored]
    public int Order { get; set; }

    /// <summary>How far before its camera it stands.</summary>
    [Authored]
    public float PlaneDistance { get; set; } = 100;

    /// <summary>All canvases that are switched on; the last one is on top.</summary>
    internal static IReadOnlyList<Canvas> All
    {
        get
        {
            // Few, and nearly always in order already.
            for (var i = 1; i < s_all.Count; i++)
            {
                for (var j = i; j > 0 && s_all[j].IsBelow(s_all[j - 1]); j--)
                {
                    (s_all[j], s_all[j - 1]) = (s_all[j - 1], s_all[j]);
                }
            }
            return s_all;
        }
    }

    /// <summary>The camera it is seen through, or null when it lies on the window itself.</summary>
    [AliveOrNull]
    public Camera? ViewCamera => _mode == CanvasMode.Overlay ? null : IfAlive(_camera) ?? (_mode == CanvasMode.World ? Picture.MainCamera : null);

    Camera? IFlatSource.Camera => ViewCamera;

    float IFlatSource.Order => Order;

    Matrix IFlatSource.World => Transform.World;

    Bounds? IFlatSource.Bounds => _mode == CanvasMode.World ? _batches.Bounds.Transformed(Transform.World) : null;

    // A canvas in the world that no camera looks at is not on the window either.
    IReadOnlyList<FlatBatch> IFlatSource.Batches => IsPart || (_mode == CanvasMode.World && !Alive(ViewCamera)) ? [] : _batches.All;

    /// <summary>The canvas lies on another one, which draws it.</summary>
    internal bool IsPart => Of(Transform) != this;

    /// <summary>Lays everything out now instead of at the end of the frame.</summary>
    public static void ForceLayout() => LayoutPass.Settle();

    /// <summary>Lays out one rectangle and all below it now, whether anything changed or not.</summary>
    public static void ForceLayout(RectTransform top)
    {
        LayoutPass.Run(top);
        LayoutPass.Settle();
    }

    /// <summary>The outermost canvas that something is on, or null.</summary>
    [AliveOrNull]
    public static Canvas? Of(Transform place)
    {
        Canvas? found = null;
        // Destroyed objects count too, as they still have to be removed from the picture.
        for (Transform? at = place; at is { }; at = at.ParentOrNull)
        {
            if (at.SceneObject.GetComponent<Canvas>() is { IsActiveAndEnabled: true } canvas)
            {
                found = canvas;
            }
        }
        return found;
    }

    /// <summary>The line that leads from the eye through a point of the window, as this canvas is seen.</summary>
    public Ray RayThrough(Vector2 screenPoint)
        => ViewCamera is { } camera ? camera.ScreenToRay(screenPoint) : new Ray(new Vector3(screenPoint.X, screenPoint.Y, -100000), Vector3.Forward);

    /// <summary>An object on the canvas has changed its look.</summary>
    internal static void MarkStale(Transform place)
    {
        for (Transform? at = place; at is { }; at = at.ParentOrNull)
        {
            if (at.SceneObject.GetComponent<Canvas>() is { IsActiveAndEnabled: true } canvas)
            {
                canvas.MarkStale();
            }
        }
    }

    internal static void UpdateAll()
    {
        foreach (var canvas in s_fitted)
        {
            canvas.FitToView();
        }
        Graphic.StepFades();
        CanvasUpdates.Run();
        (s_building, s_stale) = (s_stale, s_building);
        foreach (var canvas in s_building)
        {
            Guard.Run(canvas, static stale => stale.Build());
        }
        s_building.Clear();
        Pages.Gui.Run();
    }

    internal static void Reset()
    {
        s_all.Clear();
        s_fitted.Clear();
        s_stale.Clear();
        LayoutPass.Reset();
        CanvasUpdates.Reset();
        Graphic.Reset();
        Controls.EventSystem.Reset();
        Controls.Selectable.Reset();
        Letters.Font.Reset();
        Pages.Gui.Reset();
    }

    protected internal override void OnCreated() => FitToView();

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        FitToView();
        s_all.Add(this);
        Picture.FlatSources.Add(this);
        ListFitted();
        MarkStale();
    }

    protected internal override void OnDisabled()
    {
        s_all.Remove(this);
        s_fitted.Remove(this);
        Picture.FlatSources.Remove(this);
        base.OnDisabled();
    }

    private void MarkStale()
    {
        if (!_isStale)
        {
            _isStale = true;
            s_stale.Add(this);
        }
    }

    private void Build()
    {
        _isStale = false;
        if (!IsActiveAndEnabled)
        {
            return;
        }
        if (IsPart)
        {
            // A canvas on another one is drawn by that, and stays stale until it stands for itself.
            MarkStale();
            return;
        }
        _batches.Build(Transform);
    }

    private void ListFitted()
    {
        s_fitted.Remove(this);
        if (_mode != CanvasMode.World && IsRunning)
        {
            s_fitted.Add(this);
        }
    }

    // Canvases are sorted like their cameras; those on the window itself are on top.
    private bool IsBelow(Canvas other)
    {
        float OrderOf(Canvas canvas) => canvas.ViewCamera is { } camera ? camera.Order : float.PositiveInfinity;
        float own = OrderOf(this), others = OrderOf(other);
        return own != others ? own < others : Picture.IsBehind(this, other);
    }

    // The canvas always has the size of the view, whatever content has set.
    private void FitToView()
    {
        if (_mode == CanvasMode.World || !IsActiveAndEnabled || IsPart)
        {
            return;
        }
        var camera = ViewCamera;
        var view = Alive(camera) ? camera.PixelRect : new Rect(0, 0, Window.Width, Window.Height);
        var scale = 1f;
        if (GetComponent<CanvasScaler>() is { ComponentEnabled: true } scaler)
        {
            view = scaler.KeepsToSafeArea ? view.Shared(Window.SafeArea) : view;
            scale = scaler.ScaleIn(view.Size);
        }
        var rect = RectTransform;
        rect.Pivot = new Vector2(0.5f, 0.5f);
        if (!rect.Size.Equals(view.Size / scale))
        {
            rect.Size = view.Size / scale;
        }
        if (!Alive(camera))
        {
            Move(view.Center, Quaternion.Identity, scale);
            return;
        }
        var place = camera.ScreenToWorld(new Vector3(view.Center.X, view.Center.Y, PlaneDistance));
        var top = camera.ScreenToWorld(new Vector3(view.Center.X, view.Max.Y, PlaneDistance));
        Move(place, camera.Transform.Rotation, (top - place).Length * 2 / view.Height * scale);
    }

    private void Move(Vector3 place, Quaternion turn, float scale)
    {
        var size = new Vector3(scale, scale, scale);
        if (!Transform.Position.Equals(place))
        {
            Transform.Position = place;
        }
        if (!Transform.Rotation.Equals(turn))
        {
            Transform.Rotation = turn;
        }
        if (!Transform.LocalScale.Equals(size))
        {
            Transform.LocalScale = size;
        }
    }
}
