using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Screen;

/// <summary>The base of all visible things on a canvas.</summary>
public abstract class Graphic : CanvasComponent
{
    private static readonly List<Graphic> s_fading = [];

    private readonly FlatMesh _mesh = new();
    private Color _color = Color.White;
    private Color _tint = Color.White;
    private Color _fadeFrom;
    private Color _fadeTo;
    private float _fadeTime;
    private float _fadeLength;
    private Material? _material;
    private Rect _meshRect;
    private bool _isMeshStale = true;

    [Authored]
    public Color Color { get => _color; set => SetMesh(ref _color, value); }

    /// <summary>Catches touches over its rectangle.</summary>
    [Authored]
    public bool IsTouchTarget { get; set; } = true;

    /// <summary>Null for the plain look.</summary>
    [Authored]
    public Material? Material { get => _material; set => SetMesh(ref _material, value); }

    /// <summary>Laid over its colours. Controls show their state with it, so that the colour itself stays free.</summary>
    public Color Tint
    {
        get => _tint;
        set
        {
            _fadeLength = 0;
            SetTint(value);
        }
    }

    /// <summary>The current triangles.</summary>
    internal FlatMesh Mesh
    {
        get
        {
            var rect = RectTransform.Rect;
            if (_isMeshStale || rect != _meshRect)
            {
                (_isMeshStale, _meshRect) = (false, rect);
                _mesh.Clear();
                Guard.Run(this, _mesh, static (graphic, mesh) => graphic.BuildMesh(mesh));
            }
            return _mesh;
        }
    }

    /// <summary>Fades to another tint, in real time.</summary>
    public void FadeTint(Color to, float seconds)
    {
        if (seconds <= 0 || !IsActiveAndEnabled)
        {
            Tint = to;
            return;
        }
        if (_fadeLength <= 0 && !s_fading.Contains(this))
        {
            s_fading.Add(this);
        }
        (_fadeFrom, _fadeTo, _fadeTime, _fadeLength) = (_tint, to, 0, seconds);
    }

    /// <summary>Whether a touch at a place in its own space, inside its rectangle, is meant for it.</summary>
    public virtual bool IsHit(Vector2 place) => true;

    /// <summary>Adds its triangles, in the space of its rectangle and in their colours but for the tint.</summary>
    protected abstract void BuildMesh(FlatMesh mesh);

    /// <summary>Changes a value that its triangles depend on.</summary>
    protected void SetMesh<T>(ref T field, T value)
    {
        if (Change(ref field, value))
        {
            MarkMesh();
        }
    }

    /// <summary>The triangles have to be made again.</summary>
    protected void MarkMesh()
    {
        _isMeshStale = true;
        MarkChanged();
    }

    protected internal override void OnDisabled()
    {
        if (_fadeLength > 0)
        {
            Tint = _fadeTo;
        }
        base.OnDisabled();
    }

    internal static void StepFades()
    {
        for (var i = s_fading.Count - 1; i >= 0; i--)
        {
            var graphic = s_fading[i];
            if (graphic._fadeLength > 0 && Alive(graphic))
            {
                graphic._fadeTime += Clock.UnscaledDelta;
                graphic.SetTint(Color.Lerp(graphic._fadeFrom, graphic._fadeTo, graphic._fadeTime / graphic._fadeLength));
                if (graphic._fadeTime < graphic._fadeLength)
                {
                    continue;
                }
            }
            graphic._fadeLength = 0;
            s_fading.RemoveAt(i);
        }
    }

    internal static void Reset() => s_fading.Clear();

    private void SetTint(Color value)
    {
        if (Change(ref _tint, value))
        {
            MarkChanged();
        }
    }
}
