namespace Roded.Tweening;

/// <summary>Lets the game's own tweens wait while it is paused.</summary>
public static class TweenPauseHandler
{
    /// <summary>Once, before the first pause.</summary>
    public static void Initialize()
    {
    }

    public static void OnPaused()
    {
    }

    public static void OnResumed()
    {
    }
}
