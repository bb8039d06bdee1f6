namespace ZARQ.WorldObjects;

/// <summary>A chute that leads down from a roof. A pup before it slides at once.</summary>
public sealed class ConstructionChuteBehaviour : GroundRooftopsAccessBehaviour
{
    public override void OnTouchTapped()
    {
        base.OnTouchTapped();
        Pup?.TryManualMoveTo(NavigateToPosition, isNewTouch: true, isTap: true);
        if (IsWithinZone)
        {
            TriggerBehavior();
        }
    }
}
