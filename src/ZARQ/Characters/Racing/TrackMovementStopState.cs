namespace ZARQ.Racing;

/// <summary>Rolls to a halt.</summary>
public sealed class TrackMovementStopState : TrackMovementBaseState
{
    /// <summary>In metres a second: a faster vehicle is slowed down to this speed at once.</summary>
    private const float MAX_START_VELOCITY = 20;

    public override void OnBegin()
    {
        base.OnBegin();
        Movement.SetAcceleration(0);
        Movement.EnableDeceleration(true);
        if (Movement.CurrentVelocity > MAX_START_VELOCITY)
        {
            Movement.ForceVelocity(MAX_START_VELOCITY);
        }
    }
}
