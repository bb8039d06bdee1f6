using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.Navigation;

/// <summary>Looks for a place. Where ways part, it takes the first and sends others of its kind into the rest.</summary>
public class NavigationProbe : Probe
{
    // In metres. All go equally fast, so whoever arrives first has the shortest way.
    private const float Step = 1;

    public event Action<NavigationProbe> OnTargetReached;

    /// <summary>Where it wants to go.</summary>
    public PointOfInterest PointOfInterest { get; set; }

    /// <summary>The ids of the paths that it took after the first. It takes none of them twice.</summary>
    public List<string> VisitedTrackIds { get; } = [];

    /// <summary>Where it began. It may come back there.</summary>
    public TrackPath PathToInclude { get; set; }

    /// <summary>It must have been there on its way, if there is one.</summary>
    public TrackPath Include { get; set; }

    public override void UpdateProbe(float deltaTime)
    {
        if (CurrentTrackPath is null)
        {
            return;
        }
        MoveBy(Step);
        if (CurrentTrackPath is { } path && path == PointOfInterest.Path && (!Alive(Include) || VisitedTrackIds.Contains(Include.ID)))
        {
            OnTargetReached?.Invoke(this);
        }
    }

    /// <param name="distance">It always makes the same step.</param>
    public override bool MoveBy(float distance)
    {
        var isMoved = base.MoveBy(Step);
        LookAlongPath();
        return isMoved;
    }

    [AliveOrNull]
    protected override TrackPath GetNextTrackPath()
    {
        var ways = TrackController.Instance.GetNextTrackPaths(Transform.Position, CurrentTrackPath);
        if (ways.Count == 0)
        {
            return null;
        }
        if (ways.Contains(PathToInclude))
        {
            return PathToInclude;
        }
        for (var i = 1; i < ways.Count; i++)
        {
            if (!VisitedTrackIds.Contains(ways[i].ID))
            {
                var other = NavigationManager.Instance.SpawnNavigationProbe(PointOfInterest, this, ways[i], Include);
                other.VisitedTrackIds.AddRange(VisitedTrackIds);
                other.VisitedTrackIds.Add(ways[i].ID);
            }
        }
        if (VisitedTrackIds.Contains(ways[0].ID))
        {
            return null;
        }
        VisitedTrackIds.Add(ways[0].ID);
        return ways[0];
    }

    protected override void OnDestroyed()
    {
        OnTargetReached = null;
        base.OnDestroyed();
    }
}
