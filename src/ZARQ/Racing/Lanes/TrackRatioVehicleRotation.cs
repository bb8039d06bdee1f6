using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Racing;

/// <summary>How a vehicle noses up and down on its way over a piece of track, in degrees.</summary>
public sealed class TrackRatioVehicleRotation : SceneComponent
{
    [Authored]
    private Curve m_RotationOverTrackRatio = new();

    [Authored]
    private bool m_UseDifferentCurveForReverse;

    [Authored]
    private Curve m_ReverseRotationOverTrackRatio = new();

    public float Evaluate(float trackRatio, bool isMovingForward)
        => (!isMovingForward && m_UseDifferentCurveForReverse ? m_ReverseRotationOverTrackRatio : m_RotationOverTrackRatio).Evaluate(trackRatio);
}
