using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Controls;
using Engine.Screen.Letters;

namespace Roded.Debugging;

/// <summary>Lets a developer show and hide the game's debug buttons. Players never see it.</summary>
public sealed class DisplayDebugButtons : SceneComponent
{
    public const string SaveKey = "ShowDebug";

    /// <summary>Parts of the screen, from its top left.</summary>
    public Vector2 ScreenSpacePosition = new(0.75f, 0);

    public Vector2 ScreenPercentageSize = new(0.25f, 0.1f);

    /// <summary>A part of the screen's width.</summary>
    public float FontSize = 0.02f;

    private TextGraphic _caption;

    /// <summary>Whether the debug buttons are shown, until a developer switches them off.</summary>
    public static bool DisplayDebugButton
    {
        get => Preferences.GetInt(SaveKey, 1) == 1;
        private set => Preferences.SetInt(SaveKey, value ? 1 : 0);
    }

    protected override void OnFirstFrame()
    {
        if (!BuildInfo.IsDevelopmentBuild)
        {
            return;
        }
        var top = 1 - ScreenSpacePosition.Y;
        var button = DeveloperCanvas.Add<Button>(this,
            new Rect(ScreenSpacePosition.X, top - ScreenPercentageSize.Y, ScreenPercentageSize.X, ScreenPercentageSize.Y));
        _caption = DeveloperCanvas.Fill<TextGraphic>(button.Transform, new Rect(0, 0, 1, 1));
        _caption.FontSize = (int)(FontSize * Window.Width);
        button.Clicked += Switch;
        ShowState();
    }

    private void Switch()
    {
        DisplayDebugButton = !DisplayDebugButton;
        ShowState();
    }

    private void ShowState() => _caption.Text = "Debug Buttons: " + (DisplayDebugButton ? "ON" : "OFF");
}
