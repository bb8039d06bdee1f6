/*
 * Small components that fit parts of the notice to the screen, the text or the language; each
 * works alone. Those based on CanvasComponent recompute in OnResized and can run again and again,
 * since they set sizes from other objects. Those based on SceneComponent adjust once in OnCreated
 * and don't follow a later rotation or change of language.
 */
using System;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Letters;
using Roded.Localization;
using Roded.Services;
using Roded.UI;

namespace Roded.Legal;

/// <summary>Keeps a line as wide as the label above it.</summary>
public sealed class UnderlineResizer : CanvasComponent
{
    private const float Overhang = 1.15f;

    [Authored]
    private ZUIText _text;

    [Authored]
    private LineRenderer _underlineRenderer;

    protected override void OnResized()
    {
        if (!Alive(_text) || !Alive(_underlineRenderer))
        {
            return;
        }
        var advance = 0f;
        var font = IfAlive(_text.Font) ?? Font.Default;
        // Walks runes rather than chars, so a sign made of a surrogate pair is measured once as a
        // whole.
        foreach (var sign in _text.Text.EnumerateRunes())
        {
            advance += font.AdvanceOf(sign.Value, _text.FontSize, _text.FontStyle);
        }
        // The line is centred and never wider than the label. An advance of 200 in a label 300
        // wide gives 230, so it runs from -115 to 115; in a label 180 wide it runs from -90 to 90.
        var half = MathF.Min(_text.RectTransform.Size.X, advance * Overhang) / 2;
        _underlineRenderer.Points = [new Vector3(-half, 5, -1), new Vector3(half, 5, -1)];
    }
}

/// <summary>Keeps its height in proportion to that of an object around it.</summary>
public sealed class RelativeHeightScaler : CanvasComponent
{
    [Authored]
    private RectTransform _containerRect;

    /// <summary>
    /// A fraction, not a percentage: 0.25 with a container height of 400 gives 100.
    /// </summary>
    [Authored]
    private float _percentOfContainer;

    protected override void OnResized()
    {
        if (Alive(_containerRect))
        {
            RectTransform.SizeDelta = new Vector2(RectTransform.SizeDelta.X, _containerRect.SizeDelta.Y * _percentOfContainer);
        }
    }
}

/// <summary>Grows with the height of an upright screen.</summary>
public sealed class AspectRatioHeightScaler : SceneComponent
{
    protected override void OnCreated()
    {
        if (Window.Width < Window.Height && Transform is RectTransform place)
        {
            // Multiplies the present height, so running it twice would enlarge it twice. On a
            // screen of 1080 by 1920, a height of 100 becomes about 178. The width delta is set to
            // 0, and square or wide screens are left alone.
            place.SizeDelta = new Vector2(0, place.SizeDelta.Y * Window.Height / Window.Width);
        }
    }
}

/// <summary>Makes it as high as its parent.</summary>
public sealed class UIScaleToParent : CanvasComponent
{
    /// <summary>
    /// Copies only the height and keeps its own width; a parent without a RectTransform changes
    /// nothing.
    /// </summary>
    protected override void OnResized()
    {
        if (Transform.Parent is RectTransform parent && Alive(parent))
        {
            RectTransform.SizeDelta = new Vector2(RectTransform.SizeDelta.X, parent.SizeDelta.Y);
        }
    }
}

public enum TextOrientationOptions
{
    Landscape = 0,
    Portrait = 1,
}

/// <summary>The sizes of a label in one language, on a screen of one orientation.</summary>
[Serializable]
public sealed class TextOverrideData
{
    /// <summary>
    /// The three sizes are applied together, so one left at 0 is written to the label as 0.
    /// </summary>
    public int FontSize;
    public int MinTextSize;
    public int MaxTextSize;
    public TextOrientationOptions Orientation;
    public string LocaleId = "";

    public TextOverrideData()
    {
    }

    public TextOverrideData(int fontSize, int minTextSize, int maxTextSize, TextOrientationOptions orientation, string localeId)
        => (FontSize, MinTextSize, MaxTextSize, Orientation, LocaleId) = (fontSize, minTextSize, maxTextSize, orientation, localeId);
}

/// <summary>Sets other text sizes for languages that need them.</summary>
public sealed class AdjustTextBasedOnLocale : SceneComponent
{
    [Authored]
    private TextGraphic _textToAdjust;

    [Authored]
    private TextOverrideData[] _overrideData = [];

    /// <summary>
    /// Takes the first entry that matches both the exact locale ID and the orientation, so an entry
    /// for "en" isn't used for "en-US". A square screen counts as landscape. Without a service, a
    /// locale or a match, the authored sizes stay.
    /// </summary>
    protected override void OnCreated()
    {
        var orientation = Window.Width < Window.Height ? TextOrientationOptions.Portrait : TextOrientationOptions.Landscape;
        if (Alive(_textToAdjust) && CoreServices.Get<ILocalizationService>()?.Locale is { ID: var id }
            && Array.Find(_overrideData ?? [], data => data.LocaleId == id && data.Orientation == orientation) is { } sizes)
        {
            (_textToAdjust.FontSize, _textToAdjust.MinSize, _textToAdjust.MaxSize) = (sizes.FontSize, sizes.MinTextSize, sizes.MaxTextSize);
        }
    }
}
