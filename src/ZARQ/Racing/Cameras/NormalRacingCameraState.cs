using System;
using Engine.Objects;

namespace ZARQ.Racing;

/// <summary>Looks the further ahead the faster the racer goes.</summary>
public class NormalRacingCameraState : RacingCameraState
{
    /// <summary>Seconds of the way.</summary>
    [Authored]
    private float m_LookAheadTime;

    protected override float LookAheadDistance => m_LookAheadMultiplier * MathF.Max(m_LookAheadTime * CurrentVehicleVelocity, MIN_LOOK_AHEAD_DISTANCE);
}
