using Engine.Numbers;

namespace Roded.Gameplay.Tracks.Track.AttachedEvents;

/// <summary>A place on a path to which somebody wants to bring an anchor.</summary>
public sealed class TrackAttachedAnchorPosition
{
    public TrackPath TrackPath;

    public Vector3 TrackPathPointPosition;

    /// <summary>The same in the picture, in pixels.</summary>
    public Vector2 TrackPathPointGUIPosition;

    public float DistanceFromMouse;
}
