using Engine.Objects;

namespace Roded.Gameplay.Tracks.Track.AttachedEvents;

/// <summary>Turns all anchors below it against the way of their paths.</summary>
public class TrackAttachedAnchorReverseApplyer : SceneComponent
{
    public void ReverseChildren()
    {
        foreach (var anchor in SceneObject.GetComponentsInChildren<TrackAttachedAnchor>())
        {
            anchor.IsReversed = true;
        }
    }
}
