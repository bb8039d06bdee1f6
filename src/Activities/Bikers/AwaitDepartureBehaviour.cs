using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Ends the state when the pup has stood and sets out again: a camera that stays where it is would lose it.</summary>
public sealed class AwaitDepartureBehaviour : WorldObjectBehavior
{
    private bool _hasStood;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        _hasStood = false;
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        var isMoving = Pup?.GetCharacterController<NavigationController>() is { HasReachedDestination: false };
        _hasStood |= !isMoving;
        if (_hasStood && isMoving)
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}
