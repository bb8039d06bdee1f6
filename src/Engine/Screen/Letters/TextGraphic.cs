using System;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Layout;

namespace Engine.Screen.Letters;

/// <summary>Letters on a canvas.</summary>
public class TextGraphic : Graphic, ILayoutSize
{
    private readonly TextLayout _layout = new();

    // Measures the text at other sizes without touching the layout that is shown.
    private readonly TextLayout _measure = new();
    private FontSettings _settings = new();
    private LetterLook _look = new();
    private string _text = "";

    /// <summary>May hold marks; see <see cref="RichText"/>.</summary>
    [Authored]
    public virtual string Text
    {
        get => _text;
        set
        {
            if (Change(ref _text, value ?? ""))
            {
                MarkText();
            }
        }
    }

    /// <summary>All settings together.</summary>
    public FontSettings FontSettings
    {
        get => _settings;
        set
        {
            if (Change(ref _settings, value))
            {
                MarkText();
            }
        }
    }

    [Authored]
    public Font? Font { get => _settings.Font; set => FontSettings = _settings with { Font = value }; }

    [Authored]
    public float FontSize { get => _settings.Size; set => FontSettings = _settings with { Size = value }; }

    [Authored]
    public virtual FontStyle FontStyle { get => _settings.Style; set => FontSettings = _settings with { Style = value }; }

    [Authored]
    public TextAlignment Alignment { get => _settings.Alignment; set => FontSettings = _settings with { Alignment = value }; }

    [Authored]
    public float LineSpacing { get => _settings.LineSpacing; set => FontSettings = _settings with { LineSpacing = value }; }

    /// <inheritdoc cref="FontSettings.Wraps"/>
    [Authored]
    public bool Wraps { get => _settings.Wraps; set => FontSettings = _settings with { Wraps = value }; }

    /// <inheritdoc cref="FontSettings.CutsLines"/>
    [Authored]
    public bool CutsLines { get => _settings.CutsLines; set => FontSettings = _settings with { CutsLines = value }; }

    /// <inheritdoc cref="FontSettings.FitsSize"/>
    [Authored]
    public bool FitsSize { get => _settings.FitsSize; set => FontSettings = _settings with { FitsSize = value }; }

    [Authored]
    public float MinSize { get => _settings.MinSize; set => FontSettings = _settings with { MinSize = value }; }

    [Authored]
    public float MaxSize { get => _settings.MaxSize; set => FontSettings = _settings with { MaxSize = value }; }

    [Authored]
    public bool IsRich { get => _settings.IsRich; set => FontSettings = _settings with { IsRich = value }; }

    /// <inheritdoc cref="FontSettings.AlignsInk"/>
    [Authored]
    public bool AlignsInk { get => _settings.AlignsInk; set => FontSettings = _settings with { AlignsInk = value }; }

    [Authored]
    public LetterLook Look { get => _look; set => SetMesh(ref _look, value); }

    /// <summary>The text as it stands in its rectangle now: its lines, its size, its links.</summary>
    public TextLayout Layout
    {
        get
        {
            _layout.Set(ShownText, _settings, RectTransform.Size);
            return _layout;
        }
    }

    public int LayoutPriority => 0;

    /// <summary>The visible text; a password shows dots instead.</summary>
    protected virtual string ShownText => Text;

    /// <summary>The size it would take with lines up to this width.</summary>
    public Vector2 Measure(float width = float.PositiveInfinity)
    {
        _measure.Set(ShownText, _settings with { CutsLines = false }, new Vector2(width, float.PositiveInfinity));
        return _measure.Size;
    }

    /// <summary>The id of the link under a point of the window, or null.</summary>
    public string? LinkAt(Vector2 screenPoint)
        => Canvas.Of(Transform) is { } canvas && RectTransform.Meet(canvas.RayThrough(screenPoint)) is { } place ? Layout.LinkAt(place - TopLeft) : null;

    public float GetMinSize(Axis axis) => 0;

    // A text that fits itself into its room is content with the size it likes best.
    public float GetPreferredSize(Axis axis)
        => MathF.Ceiling(axis == Axis.Horizontal ? Measure().X : Measure(_settings.Wraps ? RectTransform.Size.X : float.PositiveInfinity).Y);

    public float GetFlexibleSize(Axis axis) => -1;

    /// <summary>The top left corner of the text's area, in local space.</summary>
    internal Vector2 TopLeft => RectTransform.Rect is var rect ? new Vector2(rect.X, rect.Max.Y) : default;

    protected override void BuildMesh(FlatMesh mesh) => LetterWriter.Write(mesh, Layout, TopLeft, Color, _look);

    private void MarkText()
    {
        MarkMesh();
        MarkLayout();
    }
}
