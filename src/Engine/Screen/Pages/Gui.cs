using System;
using System.Collections.Generic;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Letters;

namespace Engine.Screen.Pages;

/// <summary>
/// Draws developer pages: each call shows a control, and returns at once whether it was used. Call the methods inside <see
/// cref="DeveloperPage.OnGui"/>. Positions are relative to the top left corner. Controls without a position follow each
/// other in a column or a row.
/// </summary>
public static class Gui
{
    private static readonly GuiPainter s_painter = new();
    private static readonly GuiPointer s_pointer = new();
    private static readonly TextLayout s_measure = new();

    private static readonly Stack<(Rect? Clip, Vector2 Origin)> s_scrolls = new();

    // The areas of the last frame that take touches.
    private static readonly List<Rect> s_taken = [];

    private static DeveloperPage s_page = null!;
    private static GuiLayout s_layout = null!;
    private static Vector2 s_origin;
    private static (DeveloperPage Page, Vector2 At)? s_field;

    public static GuiSkin Skin { get; set; } = new();

    /// <summary>Laid over everything that follows on this page.</summary>
    public static Color Color { get; set; } = Color.White;

    /// <summary>All further controls on this page let touches through to the things behind.</summary>
    public static bool IsOutOfReach { get; set; }

    /// <summary>Pixels for one unit, on this page from now on.</summary>
    public static Vector2 Scale { get; set; } = Vector2.One;

    /// <summary>The mouse or the first finger, in units from the top left of the screen.</summary>
    public static Vector2 Pointer => new(s_pointer.Position.X / Scale.X, (Device.Window.Height - s_pointer.Position.Y) / Scale.Y);

    public static void Label(string text, GuiStyle? style = null, float width = 0) => Label(Next(text, style ?? Skin.Label, width), text, style);

    public static void Label(Rect place, string text, GuiStyle? style = null) => Draw(place, text, style ?? Skin.Label, isPressed: false);

    /// <summary>Whether it was pressed and let go in this frame.</summary>
    public static bool Button(string text, GuiStyle? style = null, float width = 0) => Button(Next(text, style ?? Skin.Button, width), text, style);

    public static bool Button(Rect place, string text, GuiStyle? style = null)
    {
        var pixels = ToPixels(place);
        var isOn = !IsOutOfReach && IsInSight(s_pointer.Position) && pixels.Contains(s_pointer.Position) && pixels.Contains(s_pointer.PressPosition);
        Draw(place, text, style ?? Skin.Button, isPressed: s_pointer.IsDown && isOn);
        s_pointer.IsCaught |= s_pointer.IsPressed && isOn;
        Take(pixels);
        return s_pointer.IsReleased && isOn;
    }

    /// <summary>The new value.</summary>
    public static bool Toggle(bool isOn, string text, GuiStyle? style = null) => Button($"{(isOn ? '✓' : '✗')} {text}", style) ? !isOn : isOn;

    /// <summary>The last field is being typed into.</summary>
    public static bool IsTyped { get; private set; }

    /// <summary>A text field, which is active from a touch on it until Enter or a touch elsewhere. Returns its current text.</summary>
    public static string Field(string text, string hint = "", float width = 0)
    {
        var place = Next(text.Length > 0 ? text : hint, Skin.Field, width);
        var pixels = ToPixels(place);
        var isTouched = !IsOutOfReach && IsInSight(s_pointer.Position) && pixels.Contains(s_pointer.PressPosition);
        if (s_pointer.IsPressed)
        {
            s_field = isTouched ? (s_page, pixels.Min) : s_field is { } other && other.At == pixels.Min ? null : s_field;
            s_pointer.IsCaught |= isTouched;
        }
        Take(pixels);
        if (Input.WasPressed(Key.Enter))
        {
            s_field = null;
        }
        IsTyped = s_field is { } field && field.Page == s_page && field.At == pixels.Min;
        if (IsTyped)
        {
            // Asked for in each frame, or there would be none in the next.
            var typed = Input.TypedText;
            text = Input.WasPressed(Key.Backspace) && text.Length > 0 ? text[..^1] : text + typed;
        }
        Draw(place, IsTyped ? text + "|" : text.Length > 0 ? text : hint, Skin.Field, isPressed: IsTyped);
        return text;
    }

    /// <summary>A block of one colour, such as a bar of a chart.</summary>
    public static void Block(Rect place, Color color) => s_painter.DrawRect(ToPixels(place), color * Color);

    /// <summary>Room for something that is drawn by hand, as wide as there is.</summary>
    public static Rect Room(float height) => s_layout.Add(new GuiNode { Size = new Vector2(0, height), Wanted = new Vector2(0, height) }).Place;

    public static void Picture(Rect place, Texture? texture) => s_painter.DrawRect(ToPixels(place), Color, texture);

    /// <summary>Draws a window with the controls of a callback.</summary>
    public static void Window(int id, Rect place, string title, Action<int> draw, GuiStyle? style = null)
    {
        style ??= Skin.Window;
        Draw(place, title, style, isPressed: false);
        Take(ToPixels(place));
        var around = (s_layout, s_origin, s_painter.Clip);
        (s_layout, s_origin, s_painter.Clip) = (LayoutOf(id), place.Min, ToPixels(place));
        Guard.Run(draw, id, static (call, window) => call(window));
        var top = style.Padding + (title.Length > 0 ? style.FontSize * 1.6f : 0);
        s_layout.End(new Rect(style.Padding, top, place.Width - style.Padding * 2, place.Height - style.Padding - top));
        (s_layout, s_origin, s_painter.Clip) = around;
    }

    public static void BeginRow() => s_layout.Open(new GuiNode { IsRow = true });

    public static void EndRow() => s_layout.Close();

    /// <param name="width">0 fills the room that is left.</param>
    public static void BeginColumn(float width = 0) => s_layout.Open(new GuiNode { Size = new Vector2(width, 0), IsFlexible = width <= 0 });

    public static void EndColumn() => s_layout.Close();

    public static void Space(float length) => s_layout.Add(new GuiNode { Wanted = new Vector2(length, length), IsGap = true });

    /// <summary>Takes all room that is left.</summary>
    public static void FlexibleSpace() => s_layout.Add(new GuiNode { IsFlexible = true, IsGap = true });

    /// <summary>A view of a longer list. Returns how far it is scrolled now; infinity keeps to its end until somebody scrolls.</summary>
    public static Vector2 BeginScroll(Vector2 position, GuiStyle? style = null)
    {
        var view = s_layout.Open(new GuiNode { IsScroll = true, IsFlexible = true });
        Draw(view.Place, "", style ?? Skin.Box, isPressed: false);
        var pixels = ToPixels(view.Place);
        var step = 0f;
        if (IsInSight(s_pointer.Position) && pixels.Contains(s_pointer.Position))
        {
            step = (s_pointer.IsDown && pixels.Contains(s_pointer.PressPosition) ? s_pointer.Delta.Y / Scale.Y : 0) - Input.Wheel * 40;
        }
        var end = MathF.Max(0, view.Inside.Y - view.Place.Height);
        var top = Math.Clamp(MathF.Min(position.Y, end) + step, 0, end);
        position.Y = float.IsPositiveInfinity(position.Y) && step == 0 ? position.Y : top;
        s_scrolls.Push((s_painter.Clip, s_origin));
        s_painter.Clip = s_painter.Clip is { } outer ? outer.Shared(pixels) : pixels;
        s_origin.Y -= top;
        return position;
    }

    public static void EndScroll()
    {
        s_layout.Close();
        if (s_scrolls.TryPop(out var around))
        {
            (s_painter.Clip, s_origin) = around;
        }
    }

    /// <summary>Whether a finger there belongs to a button or a window of such a page, and so to nothing behind it.</summary>
    internal static bool IsAt(Vector2 screenPoint)
    {
        foreach (var place in s_taken)
        {
            if (place.Contains(screenPoint))
            {
                return true;
            }
        }
        return false;
    }

    internal static void Run()
    {
        s_painter.Clear();
        s_taken.Clear();
        Drawing.Picture.FlatSources.Remove(s_painter);
        Gizmos.Begin();
        if (DeveloperPage.All.Count == 0)
        {
            return;
        }
        Drawing.Picture.FlatSources.Add(s_painter);
        s_pointer.Follow();
        for (var i = 0; i < DeveloperPage.All.Count; i++)
        {
            s_page = DeveloperPage.All[i];
            s_layout = LayoutOf(-1);
            (Color, Scale, IsOutOfReach, s_origin, s_painter.Clip) = (Color.White, Vector2.One, false, default, null);
            Guard.Run(s_page, static page => page.OnGui());
            s_scrolls.Clear();
            s_layout.End(new Rect(0, 0, Device.Window.Width / Scale.X, Device.Window.Height / Scale.Y));
        }
        Gizmos.End();
    }

    internal static void Reset()
    {
        DeveloperPage.Reset();
        s_taken.Clear();
        s_field = null;
        Skin = new GuiSkin();
    }

    private static GuiLayout LayoutOf(int window)
    {
        if (!s_page.Layouts.TryGetValue(window, out var layout))
        {
            s_page.Layouts[window] = layout = new GuiLayout();
        }
        return layout;
    }

    // Words wrap at the width that the thing had in the last frame.
    private static Rect Next(string text, GuiStyle style, float width)
    {
        var before = s_layout.Next.Place;
        var room = width > 0 ? width : before.Width > 0 ? before.Width : 400;
        s_measure.Set(text, SettingsOf(style, 1), new Vector2(room - style.Padding * 2, 0));
        var node = new GuiNode { Size = new Vector2(width, 0), Wanted = s_measure.Size + Vector2.One * (style.Padding * 2), IsFlexible = style.StretchesHeight };
        return s_layout.Add(node).Place;
    }

    private static void Draw(Rect place, string text, GuiStyle style, bool isPressed)
    {
        var pixels = ToPixels(place);
        if (pixels.Width <= 0 || pixels.Height <= 0 || (s_painter.Clip is { } clip && !clip.Overlaps(pixels)))
        {
            return;
        }
        // A thin gap keeps neighbours apart.
        s_painter.DrawRect(new Rect(pixels.X + 1, pixels.Y + 1, pixels.Width - 2, pixels.Height - 2), (isPressed ? style.PressedBackground : style.Background) * Color);
        var margin = style.Padding * Scale;
        s_painter.DrawText(new Rect(pixels.Min + margin, pixels.Size - margin * 2), text, SettingsOf(style, Scale.Y), style.TextColor * Color);
    }

    private static FontSettings SettingsOf(GuiStyle style, float scale)
        => new() { Size = style.FontSize * scale, Alignment = style.Alignment, Wraps = style.WrapsWords };

    private static void Take(Rect pixels)
    {
        if (!IsOutOfReach && (s_painter.Clip is not { } clip || clip.Overlaps(pixels)))
        {
            s_taken.Add(s_painter.Clip?.Shared(pixels) ?? pixels);
        }
    }

    private static bool IsInSight(Vector2 pixel) => s_painter.Clip is not { } clip || clip.Contains(pixel);

    private static Rect ToPixels(Rect place)
    {
        var min = Vector2.Scale(place.Min + s_origin, Scale);
        var size = Vector2.Scale(place.Size, Scale);
        return new Rect(min.X, Device.Window.Height - min.Y - size.Y, size.X, size.Y);
    }
}
