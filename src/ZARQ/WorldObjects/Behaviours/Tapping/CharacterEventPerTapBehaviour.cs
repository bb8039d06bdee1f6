using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Plays an animation of the pup with each tap.</summary>
public sealed class CharacterEventPerTapBehaviour : WorldObjectBehavior, TapActivityBehaviour.ITapActivity
{
    /// <summary>The name of an <see cref="Characters.Animation.eAnimationEvent"/>.</summary>
    [Authored]
    private string _characterAnimationEvent = "";

    public void OnTap(float count)
        => Pup?.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(_characterAnimationEvent);

    public void UpdateRatio(float ratio)
    {
    }
}
