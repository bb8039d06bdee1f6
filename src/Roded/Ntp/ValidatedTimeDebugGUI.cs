/*
 * Adds a text box to the developer canvas in the first frame, then rewrites its size, colour and
 * text from ValidatedTime in each later update.
 */
using System;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Debugging;

namespace Roded.Ntp;

/// <summary>Shows developers the game's time: green while it can be trusted.</summary>
public sealed class ValidatedTimeDebugGUI : SceneComponent
{
    private const int LinesOnScreen = 50;

    private TextGraphic _box;

    protected override void OnFirstFrame()
    {
        _box = DeveloperCanvas.Add<TextGraphic>(this, new Rect(0, 0, 1, 1));
        (_box.Alignment, _box.FontStyle, _box.IsTouchTarget) = (TextAlignment.Bottom, FontStyle.Bold, false);
    }

    protected override void OnFrame()
    {
        if (Alive(_box) && ValidatedTime.Existing is { } time)
        {
            // Worked out anew each time, so the text follows a change of the window's height: 1080
            // / 50 = 21.6 gives 22.
            _box.FontSize = (int)MathF.Round(Window.Height / (float)LinesOnScreen);
            _box.Color = ValidatedTime.IsTrusted ? Color.Green : Color.Red;
            _box.Text = time.ToString();
        }
    }
}
