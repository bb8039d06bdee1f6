using Engine.Motion;
using Roded.Pausing;

namespace Roded.Tweening;

/// <summary>
/// Stops the game's own tweens during a pause. Those of menus go on.
/// </summary>
public static class TweenPauseHandler
{
    /// <summary>To be called once, before the first pause.</summary>
    public static void Initialize()
    {
        PauseManager.Paused += OnPaused;
        PauseManager.Resumed += OnResumed;
    }

    public static void OnPaused() => Tweens.PauseAll(TweenClock.Game);

    public static void OnResumed() => Tweens.PlayAll(TweenClock.Game);
}
