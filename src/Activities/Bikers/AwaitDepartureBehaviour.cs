using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Ends the state when the pup sets out: a camera that stays where it is would lose it.</summary>
public sealed class AwaitDepartureBehaviour : WorldObjectBehavior
{
    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (Pup is { } pup && eCharacterStateID.IsCharacterMoving(pup.CurrentStateID))
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}
