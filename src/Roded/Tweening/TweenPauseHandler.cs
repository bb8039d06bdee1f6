using Engine.Motion;
using Roded.Pausing;

namespace Roded.Tweening;

/// <summary>
/// Stops the game's own tweens while it is paused, for games that move them themselves. The others go on: menus need them.
/// </summary>
public static class TweenPauseHandler
{
    /// <summary>Once, before the first pause.</summary>
    public static void Initialize()
    {
        PauseManager.Paused += OnPaused;
        PauseManager.Resumed += OnResumed;
    }

    public static void OnPaused() => Tweens.PauseAll(TweenClock.Game);

    public static void OnResumed() => Tweens.PlayAll(TweenClock.Game);
}
