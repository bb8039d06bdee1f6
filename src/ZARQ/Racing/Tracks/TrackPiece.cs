using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Gameplay.Tracks;

/// <summary>A part of a track, with the anchors at which other pieces join it.</summary>
public class TrackPiece : SceneComponent
{
    public const float MinSnapDistance = 0.05f;
    public const float MinTileDistance = 155;

    public List<TrackAnchor> AnchorPoints = [];

    /// <summary>Only editor tools use this and the next three fields.</summary>
    public bool Locked;

    public bool AfterSnapRotationLock;

    public bool DoDistanceCheck = true;

    public bool UpdateInEditor = true;

    private readonly List<string> CachedAllPathIDs = new(10);

    /// <summary>The ids of all paths of this piece. The next call fills the same list.</summary>
    public List<string> PathIDs => GetAllPathID();

    /// <summary>The ids of all paths that follow those of this piece. An id is listed once for each path that leads there.</summary>
    public List<string> GetConnectingPathIDs()
    {
        var ids = new List<string>();
        foreach (var path in Paths())
        {
            ids.AddRange(path.ConnectingPaths);
        }
        return ids;
    }

    /// <summary>Removes connections to paths that are gone, that no longer touch this piece, or that belong to it.</summary>
    public void RegenerateLinks()
    {
        UpdateSnapping();
        CheckForCircularPath();
    }

    /// <summary>Only editor tools would use this; it does nothing here.</summary>
    public void SnapToAnchor()
    {
    }

    /// <summary>Joins every path of one anchor to every path of the other.</summary>
    internal static void AssignPathAnchors(TrackAnchor thisAnchor, TrackAnchor otherAnchor)
    {
        foreach (var path in thisAnchor.Paths)
        {
            foreach (var other in otherAnchor.Paths)
            {
                if (Alive(path) && Alive(other))
                {
                    Join(path, other);
                    Join(other, path);
                }
            }
        }
    }

    private static void Join(TrackPath path, TrackPath next)
    {
        if (!path.ConnectingPaths.Contains(next.ID))
        {
            path.ConnectingPaths.Add(next.ID);
            path.OnTrackPathConnectionsUpdated();
        }
    }

    private void UpdateSnapping()
    {
        if (AnchorPoints.Count < 2 || TrackController.IsInstanceNull)
        {
            return;
        }
        foreach (var path in Paths())
        {
            CheckSnappingForAnchor(path);
        }
    }

    private static void CheckSnappingForAnchor(TrackPath currentPath)
    {
        if (currentPath.ConnectingPaths is not { Count: > 0 } || currentPath.Anchors.Count == 0)
        {
            return;
        }
        for (var i = currentPath.ConnectingPaths.Count - 1; i >= 0; i--)
        {
            var other = TrackController.Instance.GetTrackPath(currentPath.ConnectingPaths[i]);
            if (other == currentPath || !Alive(other))
            {
                currentPath.ConnectingPaths.RemoveAt(i);
            }
            else if (!TrackController.DoMeet(currentPath, other))
            {
                other.ConnectingPaths.Remove(currentPath.ID);
                currentPath.ConnectingPaths.RemoveAt(i);
            }
        }
    }

    private void CheckForCircularPath()
    {
        var own = PathIDs;
        foreach (var path in Paths())
        {
            path.ConnectingPaths.RemoveAll(own.Contains);
        }
    }

    private List<string> GetAllPathID()
    {
        CachedAllPathIDs.Clear();
        foreach (var path in Paths())
        {
            if (!CachedAllPathIDs.Contains(path.ID))
            {
                CachedAllPathIDs.Add(path.ID);
            }
        }
        return CachedAllPathIDs;
    }

    private IEnumerable<TrackPath> Paths()
    {
        foreach (var anchor in AnchorPoints)
        {
            foreach (var path in IfAlive(anchor)?.Paths ?? [])
            {
                if (Alive(path))
                {
                    yield return path;
                }
            }
        }
    }
}
