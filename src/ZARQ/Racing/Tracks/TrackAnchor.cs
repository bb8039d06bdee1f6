using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Gameplay.Tracks;

/// <summary>The end of a piece of track, where another may begin. It looks out of its piece.</summary>
public class TrackAnchor : SceneComponent
{
    /// <summary>Those of its own piece that start or end here.</summary>
    [Authored]
    public List<TrackPath> Paths = [];
}
