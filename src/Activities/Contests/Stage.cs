using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>
/// Holds the shared switches of the game during a contest or concert: the pup, the ground, the hints and the usual display. They are
/// given back when the owner is destroyed.
/// </summary>
internal static class Stage
{
    public static void Enter(object owner, Character pup, Transform place)
    {
        pup.Carried.Take(owner, place);
        Locator.Get<TouchNavigationService>()?.NavigationOff.Take(owner);
        Locator.Get<HintService>()?.AreaHintsOff.Take(owner);
        Locator.Get<UIService>()?.ClearFor(owner);
    }

    public static void Leave(object owner, Character pup)
    {
        if (!Alive(owner))
        {
            return;
        }
        IfAlive(pup)?.Carried.GiveBack(owner, eCharacterStateID.IDLE);
        Locator.Get<TouchNavigationService>()?.NavigationOff.GiveBack(owner);
        Locator.Get<HintService>()?.AreaHintsOff.GiveBack(owner);
        Locator.Get<UIService>()?.GiveBack(owner);
    }

    /// <summary>Lets an object hop to a place in an arc, and turn like that.</summary>
    public static TweenSequence Hop(Transform hopper, Transform to, float seconds)
    {
        const float Height = 0.9f;
        var (from, way) = (hopper.Position, 0f);
        SFX.Play("ZARQ_SB_HopJump");
        return Tweens.Sequence()
            .Append(Tweens.To(() => way, at =>
            {
                way = at;
                hopper.Position = Vector3.Lerp(from, to.Position, at) + Vector3.Up * (4 * Height * at * (1 - at));
            }, 1, seconds).WithTarget(hopper).WithEase(Ease.InSine))
            .Join(hopper.TweenRotation(to.Rotation, seconds).WithEase(Ease.InSine));
    }

    public static void Animate(Character pup, eAnimationEvent animation) => IfAlive(pup)?.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(animation);
}
