using Engine.Motion;
using ZARQ.Services;

namespace ZARQ.Characters.Animation;

/// <summary>Plays an <see cref="AnimationEventClip"/>.</summary>
public sealed class AnimationEventBehaviour : TimelineBehaviour
{
    public string AnimationEvent = "";

    protected override void OnStarted()
    {
        if (AnimationEvent.Length > 0)
        {
            Locator.Get<CharacterService>()?.CurrentCharacter?.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(AnimationEvent);
        }
    }
}
