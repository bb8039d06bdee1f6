using Engine.Objects;
using Roded.Gameplay.Tracks;
using Roded.Gameplay.Tracks.TrackRendering;
using ZARQ.Assets;

namespace ZARQ.Racing;

/// <summary>A piece of the game's tracks: the way through its middle and the lanes beside it, on which everybody drives.</summary>
public class TrackPieceComponent : SceneComponent
{
    [Authored]
    protected DynamicMeshTrackPath m_CenterPath;

    [Authored]
    protected DoublePathGenerator m_DoublePathGenerator;

    [Authored]
    protected TrackPiece m_TrackPiece;

    /// <summary>For tools.</summary>
    [Authored]
    protected AssetLink m_MeshPath;

    [Authored]
    protected TrackRatioVehicleRotation m_TrackRatioVehicleRotation;

    [AliveOrNull]
    public DynamicMeshTrackPath OriginalTrackPath => IfAlive(m_CenterPath);

    [AliveOrNull]
    public DoublePathGenerator PathGenerator => IfAlive(m_DoublePathGenerator);

    [AliveOrNull]
    public TrackPiece TrackPiece => IfAlive(m_TrackPiece);

    /// <summary>Degrees by which a vehicle noses up there.</summary>
    public float GetVehicleRotationOnRatio(float ratio, bool isMovingForward) => IfAlive(m_TrackRatioVehicleRotation)?.Evaluate(ratio, isMovingForward) ?? 0;
}
