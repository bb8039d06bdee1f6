using ZARQ.Characters.Animation;

namespace ZARQ.Characters;

/// <summary>The pup stops and celebrates.</summary>
public sealed class CharacterPayoffState : CharacterState
{
    public override void OnBegin()
    {
        base.OnBegin();
        ClearCachedBehaviours();
        if (GetController<NavigationController>() is { } navigation)
        {
            // If the pup stands already, this is raised at once by Stop.
            navigation.OnMovementDone += PlayAnims;
            AtEnd(() => navigation.OnMovementDone -= PlayAnims);
            navigation.Stop();
        }
        else
        {
            PlayAnims();
        }
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        // A pup that couldn't drive when it was stopped never gets the event of its arrival. Nor does one whose ground has just vanished.
        if (CurrentCharacter is { Carried.IsHeld: false } && GetController<NavigationController>() is { } navigation && (navigation.HasReachedDestination || navigation.Agent is { IsOnGround: false }))
        {
            PlayAnims();
        }
    }

    private void PlayAnims()
    {
        GetController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.SANDBOX_ACTIVITY_PAYOFF);
        CurrentCharacterContext.SetState(eCharacterStateID.IDLE);
    }
}
