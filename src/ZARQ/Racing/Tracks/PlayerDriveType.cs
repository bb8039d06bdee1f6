namespace Roded.Gameplay.Tracks;

/// <summary>Who decides how fast a <see cref="Player"/> is.</summary>
public enum PlayerDriveType
{
    /// <summary>Somebody else.</summary>
    None = 0,

    /// <summary>A lever: it comes to the speed that is set.</summary>
    Handle = 1,

    /// <summary>Each tap makes it faster, and it slows down when none come.</summary>
    Tap = 2,
}
