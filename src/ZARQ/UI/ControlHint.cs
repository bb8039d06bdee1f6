using System;
using Roded.Utilities;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;
using ZARQ.Services.Core;

namespace ZARQ.UI;

/// <summary>
/// Tells a control that it hasn't been touched for a while, and shows the hand on it. All controls share one countdown,
/// which the last touch has started.
/// </summary>
internal sealed class ControlHint(UIHandler control, Action onIdle)
{
    public const string TAP_TIMER = "TAPMETERTIMER";

    private Timer _timer;

    public void Begin()
    {
        _timer = Locator.Get<TimerService>()?.GetTimer(TAP_TIMER);
        if (_timer is not null)
        {
            _timer.OnDone -= OnDone;
            _timer.OnDone += OnDone;
        }
    }

    public void End()
    {
        if (_timer is not null)
        {
            _timer.Stop();
            _timer.OnDone -= OnDone;
            _timer = null;
        }
    }

    public void Start(float seconds) => _timer?.Start(seconds);

    /// <summary>Starts the countdown again with the same time.</summary>
    public void Restart() => _timer?.Restart();

    public void Stop() => _timer?.Stop();

    public void ShowHand()
    {
        if (Alive(control.VisualCenter))
        {
            Locator.Get<UIService>()?.Hand?.PlayHintAtUIPosition(control.VisualCenter.Position);
        }
    }

    public static void StopHand() => Locator.Get<UIService>()?.Hand?.StopHint();

    /// <summary>The pup helps a player who doesn't get on, and is proud of it.</summary>
    public static void LendPaw()
        => Locator.Get<CharacterService>()?.CurrentCharacter?.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.ON_TAPPED);

    private void OnDone()
    {
        // A control that isn't shown needs no hint.
        if (control.IsShowing)
        {
            onIdle();
        }
    }
}
