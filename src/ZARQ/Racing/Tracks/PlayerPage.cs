/*
 * Draws a square button in a corner of the window, moved by the player's own offset, and turns a
 * press into a tap or a change of target speed, depending on the drive type.
 */
using Engine.Device;
using Engine.Numbers;
using Engine.Screen.Pages;

namespace Roded.Gameplay.Tracks;

/// <summary>A button with which developers drive a <see cref="Player"/>.</summary>
public sealed class PlayerPage : DeveloperPage
{
    private const float Size = 100;

    public Player Player;

    protected override void OnGui()
    {
        var isTap = Player.CurrentPlayerDriveType == PlayerDriveType.Tap;
        var place = new Rect(Window.Width - Size + Player.DebugButtonOffset.X, Window.Height - Size + Player.DebugButtonOffset.Y, Size, Size);
        if (!Gui.Button(place, isTap ? "Tap" : "Handle"))
        {
            return;
        }
        if (isTap)
        {
            Player.OnTap();
        }
        else if (Player.CurrentPlayerDriveType == PlayerDriveType.Handle)
        {
            // Works as a switch: 0 becomes 1, and another value, such as 0.4, becomes 0.
            Player.TargetVelocityRatio = Player.TargetVelocityRatio == 0 ? 1 : 0;
        }
    }
}
