namespace Engine.Frame;

/// <summary>
/// The pause of the running game, as the engine sees it: physics steps stand still, and so do the timelines, animators
/// and particles of objects in the paused scenes. Screens, music and cameras go on. The framework's pause manager sets it.
/// </summary>
public static class GamePause
{
    public static bool IsPaused { get; set; }

    /// <summary>Says which scenes stand still; none until the game names them.</summary>
    public static System.Func<Objects.Scene, bool>? IsPausedScene { get; set; }

    /// <summary>Whether something on this object stands still now.</summary>
    public static bool Holds(Objects.SceneObject thing)
        => IsPaused && thing.Scene is { } scene && (IsPausedScene?.Invoke(scene) ?? false);

    internal static void Reset()
    {
        IsPaused = false;
        IsPausedScene = null;
    }
}
