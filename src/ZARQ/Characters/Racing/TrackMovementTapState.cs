namespace ZARQ.Racing;

/// <summary>Each tap pulls for a moment, the next one in that time a little more.</summary>
public sealed class TrackMovementTapState : TrackMovementBaseState
{
    public override void OnAccelerate()
    {
        if (Movement.RacingStats is { } stats)
        {
            var now = Movement.CurrentAcceleration;
            Movement.SetAcceleration(now < stats.MinAcceleration
                ? now + stats.MinAcceleration
                : now + (stats.MaxAcceleration - now) / stats.AppliedAccelerationDivisionFactor);
        }
    }

    public override void OnBoost() => Movement.SetState(eTrackMovementStateID.BOOST);
}
