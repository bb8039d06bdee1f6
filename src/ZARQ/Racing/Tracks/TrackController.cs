/*
 * Holds a registry of paths by ID and answers which path comes next at a junction. A query takes
 * the end of the current path that is nearest to a given place, looks up the IDs in
 * ConnectingPaths and keeps the paths with an anchor on that end. For the next path and its
 * preview that anchor then chooses, since it may force a path or let its paths take turns. A path
 * has to be registered before a query can find it. The registry belongs to the shared controller
 * and is emptied when that is destroyed.
 */
using System.Collections.Generic;
using System.Linq;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;
using Roded.Curves;

namespace Roded.Gameplay.Tracks;

/// <summary>Knows all paths of the tracks that are there, and which of them follows another.</summary>
public class TrackController : SceneComponent
{
    /// <summary>In metres.</summary>
    public const float MinimumPathToPointDistance = 4;

    public const float DefaultSearchPathRatioIncrement = BezierPath.RatioIncrement;

    private static TrackController s_instance;

    private readonly Dictionary<string, TrackPath> _paths = [];
    private readonly List<TrackPath> _pathList = [];

    public static bool IsInstanceNull => !Alive(s_instance);

    /// <summary>That of the scene, or else one that is made.</summary>
    public static TrackController Instance
    {
        // A destroyed controller counts as none. Reading this can therefore create an object; ask
        // IsInstanceNull first where that is not wanted.
        get
        {
            if (IsInstanceNull)
            {
                s_instance = Scenes.FindComponents<TrackController>().FirstOrDefault();
            }
            if (IsInstanceNull)
            {
                s_instance = new SceneObject(nameof(TrackController)) { HideFlags = HideFlags.InTree }.AddComponent<TrackController>();
            }
            return s_instance;
        }
    }

    /// <summary>The number of registered paths.</summary>
    public int Count => _paths.Count;

    /// <summary>All registered paths. The next call fills the same list.</summary>
    public List<TrackPath> TrackPaths
    {
        get
        {
            _pathList.Clear();
            _pathList.AddRange(_paths.Values);
            return _pathList;
        }
    }

    /// <summary>Whether a path passes within a distance of a place.</summary>
    public static bool IsPointOnPath(TrackPath path, Vector3 point, float minPathToPointDistance = MinimumPathToPointDistance, float pathRatioIncrement = DefaultSearchPathRatioIncrement)
    {
        // Tests only sampled points, so a place close to the path but between two samples can be
        // missed when the increment is coarse. The increment has to be above 0, or the loop does
        // not move on.
        for (var ratio = 0f; ratio <= 1; ratio += pathRatioIncrement)
        {
            if (Vector3.Distance(point, path.GetPointOnPath(ratio)) <= minPathToPointDistance)
            {
                return true;
            }
        }
        return false;
    }

    /// <summary>
    /// The first path with an ID keeps it; a later one with the same ID is ignored.
    /// </summary>
    public void RegisterPath(TrackPath path) => _paths.TryAdd(path.ID, path);

    public void RemovePath(TrackPath path)
    {
        // A path that was refused because of a duplicate ID must not remove the one that holds the
        // ID.
        if (GetTrackPath(path.ID) == path)
        {
            _paths.Remove(path.ID);
        }
    }

    /// <summary>
    /// Compares IDs only, so it is also true when another path holds the same ID.
    /// </summary>
    public bool ContainsPath(TrackPath path) => _paths.ContainsKey(path.ID);

    public void ClearPaths() => _paths.Clear();

    public TrackPath GetTrackPath(string id) => _paths.GetValueOrDefault(id);

    /// <summary>The piece to which a path belongs, or null.</summary>
    [AliveOrNull]
    public TrackPiece GetTrackPiece(string pathId) => IfAlive(GetTrackPath(pathId))?.GetComponentInParent<TrackPiece>(includeInactive: true);

    /// <summary>
    /// The path that follows at the nearer end of the current one. Where paths take turns, each call changes to the next.
    /// </summary>
    /// <param name="checkForDeadEnd">Prefers paths that lead further.</param>
    /// <returns>Null where the track ends.</returns>
    [AliveOrNull]
    public TrackPath GetNextTrackPath(Vector3 vehiclePosition, TrackPath currentPath, bool doCycle = true, bool checkForDeadEnd = true)
        => FindNextTrackPath(vehiclePosition, currentPath, doCycle, checkForDeadEnd);

    /// <summary>The same without changing to the next path.</summary>
    [AliveOrNull]
    public TrackPath PreviewNextTrackPath(Vector3 vehiclePosition, TrackPath currentPath, bool doCycle = true, bool checkForDeadEnd = true)
        => FindNextTrackPath(vehiclePosition, currentPath, doCycle, checkForDeadEnd, isPreview: true);

    /// <summary>The path that leads furthest to the left.</summary>
    [AliveOrNull]
    public TrackPath GetNextLeftTrackPath(Vector3 vehiclePosition, TrackPath currentPath, Vector3 vehiculeLeftDirection, bool doCycle = true, bool checkForDeadEnd = true)
        => FindNextLeftMostTrackPath(vehiclePosition, currentPath, vehiculeLeftDirection, doCycle, checkForDeadEnd);

    /// <summary>All paths that follow at the end of the current path that is nearer to a place, closed ones too.</summary>
    public List<TrackPath> GetNextTrackPaths(Vector3 vehicleDirection, TrackPath currentPath)
    {
        // A new list for each call, unlike TrackPaths, so the caller may keep it.
        var next = new List<TrackPath>();
        if (FindEndAnchorOnTrackPath(vehicleDirection, currentPath) is not { } end)
        {
            return next;
        }
        foreach (var id in currentPath.ConnectingPaths)
        {
            if (GetTrackPath(id) is { } path && Alive(path))
            {
                foreach (var anchor in path.Anchors)
                {
                    if (DoMeet(anchor, end))
                    {
                        next.Add(path);
                    }
                }
            }
        }
        return next;
    }

    /// <summary>Whether two anchors lie on each other.</summary>
    internal static bool DoMeet(TrackAnchor one, TrackAnchor other)
    {
        var snap = TrackConfig.GetTrackPieceSnapDistance();
        // Comparing squares spares the root. With a snap distance of 2, anchors 1.5 apart meet, as
        // 2.25 is at most 4.
        return Vector3.DistanceSquared(one.Transform.Position, other.Transform.Position) <= snap * snap;
    }

    internal static bool DoMeet(TrackPath one, TrackPath other)
    {
        foreach (var anchor in one.Anchors)
        {
            foreach (var otherAnchor in other.Anchors)
            {
                if (DoMeet(anchor, otherAnchor))
                {
                    return true;
                }
            }
        }
        return false;
    }

    protected override void OnDestroyed()
    {
        ClearPaths();
        base.OnDestroyed();
    }

    /// <summary>
    /// Only the distance counts, not the direction of travel. On a straight path with anchors at 0
    /// and 100, a vehicle at 60 gets the one at 100, but at 40 the one at 0. At equal distance the
    /// earlier anchor wins.
    /// </summary>
    [AliveOrNull]
    private static TrackAnchor FindEndAnchorOnTrackPath(Vector3 vehiclePosition, TrackPath path)
    {
        if (!Alive(path))
        {
            return null;
        }
        TrackAnchor nearest = null;
        var best = float.PositiveInfinity;
        foreach (var anchor in path.Anchors)
        {
            if (Alive(anchor) && Vector3.DistanceSquared(anchor.Transform.Position, vehiclePosition) is var distance && distance < best)
            {
                (nearest, best) = (anchor, distance);
            }
        }
        return nearest;
    }

    [AliveOrNull]
    private TrackPath FindNextTrackPath(Vector3 vehiclePosition, TrackPath currentPath, bool doCycle = true, bool checkForDeadEnd = true, bool isPreview = false)
    {
        if (FindEndAnchorOnTrackPath(vehiclePosition, currentPath) is not { } end)
        {
            return null;
        }
        // The order of the IDs matters: the first open path that yields a result ends the search.
        foreach (var id in currentPath.ConnectingPaths)
        {
            if (GetTrackPath(id) is not { } path || !Alive(path) || !path.IsPathActive)
            {
                continue;
            }
            foreach (var anchor in path.Anchors)
            {
                if (!DoMeet(anchor, end))
                {
                    continue;
                }
                // If no path at this anchor leads on, the code below still asks the anchor, so a
                // dead end is returned rather than null.
                if (checkForDeadEnd && FindNonDeadEndPath(anchor, end, currentPath, path, doCycle, isPreview) is { } leadsOn)
                {
                    return leadsOn;
                }
                // The connected path is only a preference: the anchor may answer with its forced
                // path or the one whose turn it is.
                var next = anchor.GetTrackPath(path, doCycle);
                // Asking has moved the turn on, say from index 1 to 2; a preview sets it back to
                // 1.
                if (doCycle && isPreview)
                {
                    anchor.RevertToPreviousPath();
                }
                if (Alive(next))
                {
                    return next;
                }
                // One meeting anchor is enough; the search goes on with the next connected path.
                break;
            }
        }
        return null;
    }

    // A path that leads only back to where the vehicle comes from is a dead end.
    [AliveOrNull]
    private TrackPath FindNonDeadEndPath(TrackAnchor targetAnchor, TrackAnchor endAnchor, TrackPath currentPath, TrackPath connectedPath, bool doCycle, bool isPreview = false)
    {
        // One try for each path of the anchor. Where three paths take turns and the index is 1,
        // the tries go through 1, 2 and 0. Without paths there is no try and the result is null.
        for (var tries = targetAnchor.Paths?.Count ?? 0; tries > 0; tries--)
        {
            if (targetAnchor.GetTrackPath(connectedPath, doCycle) is not { } candidate)
            {
                continue;
            }
            foreach (var far in candidate.Anchors)
            {
                // Looks one path ahead from the end away from the junction. Without cycling, this
                // look leaves the turns there as they are; without its own check for dead ends, it
                // does not call back into this method, which on a closed circuit would go on
                // without end.
                if (!DoMeet(far, endAnchor) && FindNextTrackPath(far.Transform.Position, candidate, doCycle: false, checkForDeadEnd: false) is { } further && further != currentPath)
                {
                    if (doCycle && isPreview)
                    {
                        targetAnchor.RevertToPreviousPath();
                    }
                    return candidate;
                }
            }
        }
        return null;
    }

    [AliveOrNull]
    private TrackPath FindNextLeftMostTrackPath(Vector3 vehiclePosition, TrackPath currentPath, Vector3 vehiculeLeftDirection, bool doCycle = true, bool checkForDeadEnd = true, bool isPreview = false)
    {
        if (FindEndAnchorOnTrackPath(vehiclePosition, currentPath) is not { } end)
        {
            return null;
        }
        // The best path is the one with the highest score; the last one met at the junction is the
        // fallback if none qualifies.
        TrackPath best = null, last = null;
        var bestScore = -1f;
        foreach (var id in currentPath.ConnectingPaths)
        {
            if (GetTrackPath(id) is not { } path || !Alive(path))
            {
                continue;
            }
            var (isMet, isDeadEnd, score) = (false, false, float.MinValue);
            foreach (var anchor in path.Anchors)
            {
                if (DoMeet(anchor, end) && path.IsPathActive)
                {
                    last = anchor.GetTrackPath(path, doCycle);
                    isMet = true;
                    if (doCycle && isPreview)
                    {
                        anchor.RevertToPreviousPath();
                    }
                    continue;
                }
                // Measures how far the other end lies to the left of the junction. With left as
                // (-1, 0, 0), an offset of (-10, 0, 50) scores 10 and one of (5, 0, 50) scores -5.
                // The offset is not normalized, so longer paths can score higher.
                score = Vector3.Dot(vehiculeLeftDirection, anchor.Transform.Position - end.Transform.Position);
                // Here a way back onto the current path counts as leading on, unlike in
                // FindNonDeadEndPath.
                isDeadEnd |= checkForDeadEnd && FindNextTrackPath(anchor.Transform.Position, path, doCycle: false, checkForDeadEnd: false) is null;
            }
            // An end without a second anchor away from the junction keeps the lowest score and
            // cannot win.
            if (isMet && !isDeadEnd && score > bestScore)
            {
                (best, bestScore) = (path, score);
            }
        }
        // Null only if no open path meets the end or its anchor had none to give.
        return Alive(best) ? best : last;
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Reset() => s_instance = null;
}
