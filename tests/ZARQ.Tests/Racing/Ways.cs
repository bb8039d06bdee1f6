using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Engine.Numbers;
using Engine.Objects;
using Roded.Curves;
using Roded.Gameplay.Tracks;
using ZARQ.Racing;

namespace ZARQ.Tests.Racing;

/// <summary>Straight paths that tests join to networks, and courses as content writes them.</summary>
internal static class Ways
{
    /// <summary>From one place to another, joined to those that are named. Its ends look outwards.</summary>
    public static TrackPath Lay(string id, Vector3 from, Vector3 to, params string[] next)
    {
        var place = new SceneObject(id, active: false);
        var path = place.AddComponent<TrackPath>();
        (path.ID, path.ConnectingPaths, path.CurveDefinition, path.PointDistance) = (id, [.. next], CurveDefinition.Distance, 0.1f);
        path.Points = [from, Vector3.Lerp(from, to, 0.3f), Vector3.Lerp(from, to, 0.7f), to];
        (path.StartAnchor, path.EndAnchor) = (End("Start", from, from - to), End("End", to, to - from));
        place.SetActive(true);
        return path;

        TrackAnchor End(string name, Vector3 at, Vector3 looks)
        {
            var anchor = new SceneObject(name, place.Transform).AddComponent<TrackAnchor>();
            anchor.Transform.SetPose(at, Quaternion.Look(looks));
            anchor.Paths = [path];
            return anchor;
        }
    }

    /// <param name="others">What else content says of it.</param>
    public static Course Lay(Vector3 at, Quaternion rotation, IEnumerable<TrackStretch> way, params (string Field, object Value)[] others)
    {
        var place = new SceneObject("Course", active: false);
        place.Transform.SetPose(at, rotation);
        var course = place.AddComponent<Course>();
        foreach (var (field, value) in others.Prepend(("m_Way", way.ToList())))
        {
            typeof(Course).GetField(field, BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(course, value);
        }
        place.SetActive(true);
        return course;
    }
}
