using System.Collections.Generic;
using Engine.Frame;
using Engine.Objects;

namespace Roded.Gameplay.Tracks;

/// <summary>Knows all paths of the tracks that are there.</summary>
public class TrackController : SceneComponent
{
    private static TrackController s_instance;

    private readonly Dictionary<string, TrackPath> _paths = [];

    public static bool IsInstanceNull => !Alive(s_instance);

    /// <summary>Made when the first path comes.</summary>
    public static TrackController Instance
    {
        get
        {
            if (IsInstanceNull)
            {
                s_instance = new SceneObject(nameof(TrackController)).AddComponent<TrackController>();
            }
            return s_instance;
        }
    }

    public void RegisterPath(TrackPath path) => _paths[path.ID] = path;

    public void RemovePath(TrackPath path)
    {
        if (GetTrackPath(path.ID) == path)
        {
            _paths.Remove(path.ID);
        }
    }

    public bool ContainsPath(TrackPath path) => _paths.ContainsKey(path.ID);

    public TrackPath GetTrackPath(string id) => _paths.GetValueOrDefault(id);

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Reset() => s_instance = null;
}
