using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.Navigation;

/// <summary>Searches a place. Where the track branches, the probe takes the first path and sends new probes into the others.</summary>
public class NavigationProbe : Probe
{
    // In metres. All probes are equally fast, so the first to arrive has found the shortest way.
    private const float Step = 1;

    public event Action<NavigationProbe> OnTargetReached;

    /// <summary>The place that the probe searches.</summary>
    public PointOfInterest PointOfInterest { get; set; }

    /// <summary>The ids of all paths after the first. A probe takes no path twice.</summary>
    public List<string> VisitedTrackIds { get; } = [];

    /// <summary>The path on which the search began. The probe may come back to it.</summary>
    public TrackPath PathToInclude { get; set; }

    /// <summary>A path that the way has to contain; null for none.</summary>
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

    /// <param name="distance">Ignored: a probe always makes the same step.</param>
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
