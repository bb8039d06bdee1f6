using Engine.Numbers;

namespace Roded.Gameplay.Tracks.Track.AttachedEvents;

/// <summary>A place on a path for an anchor.</summary>
public sealed class TrackAttachedAnchorPosition
{
    public TrackPath TrackPath;

    public Vector3 TrackPathPointPosition;

    /// <summary>The same place on the screen, in pixels.</summary>
    public Vector2 TrackPathPointGUIPosition;

    public float DistanceFromMouse;
}
