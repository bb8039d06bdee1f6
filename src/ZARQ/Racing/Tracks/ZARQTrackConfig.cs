using Roded.Gameplay.Tracks;

namespace ZARQ.Racing;

/// <summary>The game lays its tracks exactly, so only ends that touch are joined.</summary>
public sealed class ZARQTrackConfig : TrackConfig
{
    /// <summary>In metres.</summary>
    public const float MIN_TRACK_PIECE_SNAP_DISTANCE = 0.01f;

    public static void Initialize() => TrackConfig.OnSetMinTrackPieceSnapDistance += OnSetMinTrackPieceSnapDistance;

    public static void Dispose() => TrackConfig.OnSetMinTrackPieceSnapDistance -= OnSetMinTrackPieceSnapDistance;

    private new static void OnSetMinTrackPieceSnapDistance() => MinTrackPieceSnapDistance = MIN_TRACK_PIECE_SNAP_DISTANCE;
}
