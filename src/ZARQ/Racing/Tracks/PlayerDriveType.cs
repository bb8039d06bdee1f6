namespace Roded.Gameplay.Tracks;

/// <summary>Decides how the speed of a <see cref="Player"/> is controlled.</summary>
public enum PlayerDriveType
{
    /// <summary>Other code sets the speed.</summary>
    None = 0,

    /// <summary>With a lever: the vehicle changes to the speed that the lever sets.</summary>
    Handle = 1,

    /// <summary>Each tap makes the vehicle faster; without taps it slows down.</summary>
    Tap = 2,
}
