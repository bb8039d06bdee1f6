using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.PatternGeneration;

/// <summary>A thing was collected.</summary>
public sealed class CollectableEvent(WorldObject collectableWorldObject, int collectableScore) : BaseGameEvent
{
    public WorldObject CollectableWorldObject { get; } = collectableWorldObject;

    public int CollectableScore { get; } = collectableScore;
}
