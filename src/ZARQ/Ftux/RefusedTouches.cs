using Engine;
using Engine.Motion;
using Engine.Numbers;
using Roded.Touches;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.Ftux;

/// <summary>
/// Answers who touches something that has no part in the lesson: it wobbles, the pup is puzzled, and the hand shows what is meant.
/// Silence would tell a child that the game is broken.
/// </summary>
internal sealed class RefusedTouches
{
    private const float Seconds = 0.5f;
    private const string Sound = "ZARQ_UI_ToggleOff";

    private static readonly Vector3 s_squash = new(0.08f, -0.1f, 0.08f);

    private FtuxService _lessons;
    private Tween _wobble;
    private int _answeredAt;

    public void Begin(FtuxService lessons)
    {
        _lessons = lessons;
        TouchManager.Existing?.OnTouchRefused -= Answer;
        TouchManager.Existing?.OnTouchRefused += Answer;
    }

    public void End()
    {
        _lessons = null;
        _wobble?.Kill(complete: true);
        _wobble = null;
        TouchManager.Existing?.OnTouchRefused -= Answer;
    }

    private void Answer(TouchHandler touched)
    {
        // One finger may lie on several.
        if (_answeredAt == Clock.FrameCount || !Alive(_lessons))
        {
            return;
        }
        _answeredAt = Clock.FrameCount;
        SFX.Play(Sound);
        if (IfAlive(touched?.Delegate)?.Owner is { } owner && owner.GetComponentInParent<WorldObject>() is { } thing)
        {
            Wobble(thing);
        }
        _lessons.CurrentFtuxController?.CurrentFtuxState?.ShowAtOnce();
    }

    private void Wobble(WorldObject thing)
    {
        _wobble?.Kill(complete: true);
        _wobble = thing.Transform.PunchScale(s_squash * thing.Transform.LocalScale.Y, Seconds, vibrato: 4);
        if (Locator.Get<CharacterService>()?.CurrentCharacter is { IsCharacterBusy: false } pup)
        {
            pup.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.HESITATE);
        }
    }
}
