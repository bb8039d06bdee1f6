namespace ZARQ.WorldObjects;

/// <summary>Down from a roof. Who stands before it slides at once.</summary>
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
