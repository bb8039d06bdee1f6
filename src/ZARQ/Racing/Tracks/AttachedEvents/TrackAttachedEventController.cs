using System.Collections.Generic;
using System.Linq;
using Engine.Frame;
using Engine.Objects;

namespace Roded.Gameplay.Tracks.Track.AttachedEvents;

/// <summary>Lists all anchors on tracks, and finds the events that a vehicle has passed.</summary>
public class TrackAttachedEventController : SceneComponent
{
    // Ratios from here on lie nearer to the end of a path.
    private const float Half = 0.5f;

    private static TrackAttachedEventController s_instance;

    private readonly List<TrackAttachedAnchor> _trackAttachedAnchors = [];

    // Used again for each call, as every vehicle asks in every frame.
    private readonly List<TrackAttachedEvent> _attachedTrackEventsAtCurrentRatio = new(10);

    public static bool IsInstanceNull => !Alive(s_instance);

    /// <summary>That of the scene, or else one that is made.</summary>
    public static TrackAttachedEventController Instance
    {
        get
        {
            if (IsInstanceNull)
            {
                s_instance = Scenes.FindComponents<TrackAttachedEventController>().FirstOrDefault();
            }
            if (IsInstanceNull)
            {
                s_instance = new SceneObject(nameof(TrackAttachedEventController)) { HideFlags = HideFlags.InTree }.AddComponent<TrackAttachedEventController>();
            }
            return s_instance;
        }
    }

    public int Count => _trackAttachedAnchors.Count;

    public IReadOnlyList<TrackAttachedAnchor> TrackAttachedAnchors => _trackAttachedAnchors;

    public virtual void RegisterTrackAttachedAnchor(TrackAttachedAnchor anchor)
    {
        if (!ContainsTrackAttachedAnchor(anchor))
        {
            _trackAttachedAnchors.Add(anchor);
        }
    }

    public virtual void RemoveTrackAttachedAnchor(TrackAttachedAnchor anchor) => _trackAttachedAnchors.Remove(anchor);

    public virtual bool ContainsTrackAttachedAnchor(TrackAttachedAnchor anchor) => _trackAttachedAnchors.Contains(anchor);

    public virtual void ClearTrackAttachedAnchors()
    {
        _trackAttachedAnchors.Clear();
        _attachedTrackEventsAtCurrentRatio.Clear();
    }

    /// <summary>The first component of this kind of each event.</summary>
    public virtual List<T> GetTrackAttachedEventComponent<T>() where T : TrackAttachedEventComponent
        => [.. _trackAttachedAnchors.OfType<TrackAttachedEvent>().Select(static one => one.GetTrackAttachedEventComponent<T>()).Where(Alive)];

    /// <inheritdoc cref="GetAllTrackAttachedEventBetweenRatios(IReadOnlyList{TrackAttachedAnchor}, TrackPath, float, TrackPath, float)"/>
    public virtual IReadOnlyList<TrackAttachedEvent> GetAllTrackAttachedEventBetweenRatios(TrackPath startTrackPath, float ratioOnStartTrackPath, TrackPath endTrackPath, float ratioOnEndTrackPath)
        => GetAllTrackAttachedEventBetweenRatios(_trackAttachedAnchors, startTrackPath, ratioOnStartTrackPath, endTrackPath, ratioOnEndTrackPath);

    /// <summary>The events between two places on the same path or on two paths that follow each other. The next call fills the same list.</summary>
    public virtual IReadOnlyList<TrackAttachedEvent> GetAllTrackAttachedEventBetweenRatios(
        IReadOnlyList<TrackAttachedAnchor> candidates, TrackPath startTrackPath, float ratioOnStartTrackPath, TrackPath endTrackPath, float ratioOnEndTrackPath)
    {
        _attachedTrackEventsAtCurrentRatio.Clear();
        for (var i = 0; i < candidates.Count; i++)
        {
            if (candidates[i] is not TrackAttachedEvent candidate || !Alive(candidate) || candidate.TrackPath is not { } path)
            {
                continue;
            }
            var ratio = candidate.RatioOnPath;
            var isOnWay = path == startTrackPath && path == endTrackPath ? IsFloatBetweenTwoFloat(ratio, ratioOnStartTrackPath, ratioOnEndTrackPath)
                : path == startTrackPath ? IsTowardsTip(ratio, ratioOnStartTrackPath)
                : path == endTrackPath && IsTowardsTip(ratio, ratioOnEndTrackPath);
            if (isOnWay)
            {
                _attachedTrackEventsAtCurrentRatio.Add(candidate);
            }
        }
        return _attachedTrackEventsAtCurrentRatio;
    }

    /// <summary>The first boundary counts, the second doesn't.</summary>
    public virtual bool IsFloatBetweenTwoFloat(float value, float boundary1, float boundary2)
        => boundary1 <= boundary2 ? boundary1 <= value && value < boundary2 : boundary2 < value && value <= boundary1;

    protected override void OnDestroyed() => ClearTrackAttachedAnchors();

    // Whether an event lies between the vehicle and the nearer end of the path.
    private static bool IsTowardsTip(float ratio, float vehicle) => vehicle >= Half ? ratio >= vehicle : ratio <= vehicle;

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Forget() => s_instance = null;
}
