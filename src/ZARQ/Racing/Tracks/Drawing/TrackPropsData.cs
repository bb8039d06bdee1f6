using Engine.Numbers;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.TrackProps;

/// <summary>What stands along a track, how far apart, and from where to where.</summary>
public class TrackPropsData : SceneComponent
{
    [Authored]
    private TrackProp _propsPrefab;

    /// <summary>To the right of the way, up and ahead.</summary>
    [Authored]
    private Vector3 _trackOffset;

    /// <summary>Metres from the end of one to the next.</summary>
    [Authored]
    private float _spacingOnTrack;

    /// <summary>Share of the way.</summary>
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
