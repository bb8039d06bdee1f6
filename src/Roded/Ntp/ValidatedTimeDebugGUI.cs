using System;
using Engine.Device;
using Engine.Numbers;
using Engine.Screen.Letters;
using Engine.Screen.Pages;

namespace Roded.Ntp;

/// <summary>Shows a developer the time that counts, green while it is trusted.</summary>
public sealed class ValidatedTimeDebugGUI : DeveloperPage
{
    private GuiStyle _boxStyle;

    protected override void OnGui()
    {
        _boxStyle ??= new GuiStyle { Alignment = TextAlignment.Bottom };
        _boxStyle = _boxStyle with
        {
            FontSize = (int)MathF.Round(Window.Height / 50f),
            TextColor = ValidatedTime.IsTrusted ? Color.Green : Color.Red,
        };
        Gui.Label(new Rect(0, 0, Window.Width, Window.Height), $"<b>{ValidatedTime.Instance}</b>", _boxStyle);
    }
}
