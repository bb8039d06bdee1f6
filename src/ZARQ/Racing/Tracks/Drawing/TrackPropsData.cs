using Engine.Numbers;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.TrackProps;

/// <summary>A thing that stands along a track: its distances, and the part of the track that has it.</summary>
public class TrackPropsData : SceneComponent
{
    [Authored]
    private TrackProp _propsPrefab;

    /// <summary>To the right of the way, up and ahead.</summary>
    [Authored]
    private Vector3 _trackOffset;

    /// <summary>Metres between the end of one thing and the next.</summary>
    [Authored]
    private float _spacingOnTrack;

    /// <summary>As a share of the length of the track.</summary>
    [Authored]
    private float _startRatio;

    /// <inheritdoc cref="_startRatio"/>
    [Authored]
    private float _endRatio = 1;

    [AliveOrNull]
    public TrackProp PropsPrefab { get => IfAlive(_propsPrefab); protected set => _propsPrefab = value; }

    public Vector3 TrackOffset { get => _trackOffset; set => _trackOffset = value; }

    public float SpacingOnTrack { get => _spacingOnTrack; protected set => _spacingOnTrack = value; }

    public float StartRatio { get => _startRatio; protected set => _startRatio = value; }

    public float EndRatio { get => _endRatio; protected set => _endRatio = value; }
}
