using Engine.Numbers;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.TrackProps;

/// <summary>A thing that stands along a track at even distances: a post, a sleeper, a lamp.</summary>
public class TrackProp : SceneComponent
{
    /// <summary>The front and back end of the thing, along the track.</summary>
    public Transform LenghtAnchorA;

    /// <inheritdoc cref="LenghtAnchorA"/>
    public Transform LenghtAnchorB;

    /// <summary>In metres; measured between the ends where there are any.</summary>
    public float Lenght;

    [Authored]
    private bool _overrideTrackOffset;

    [Authored]
    private Vector3 _trackOffsetOverride;

    public float Length => Lenght;

    public bool OverrideTrackOffset => _overrideTrackOffset;

    public Vector3 TrackOffsetOverride
    {
        get => _trackOffsetOverride;
        set => _trackOffsetOverride = value;
    }

    public void Initialize()
    {
        if (Alive(LenghtAnchorA) && Alive(LenghtAnchorB))
        {
            Lenght = Vector3.Distance(LenghtAnchorA.Position, LenghtAnchorB.Position);
        }
    }
}
