using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Gameplay.Tracks;

/// <summary>
/// The end of a piece of track, where another may begin. It looks out of its piece: a path leaves its first anchor against its
/// look, and comes into its last one along it.
/// </summary>
public class TrackAnchor : SceneComponent
{
    [NotAuthored]
    public Transform AnchorPosition;

    /// <summary>The direction to the side of the anchor.</summary>
    public Vector2 LocalNormal = Vector2.Right;

    /// <summary>The paths of this piece that start or end here.</summary>
    [Authored]
    public List<TrackPath> Paths = [];

    /// <summary>Only editor tools use this.</summary>
    public TrackPath LeftPath;

    /// <inheritdoc cref="LeftPath"/>
    public TrackPath RightPath;

    /// <summary>Each vehicle takes the next of the paths in turn. Content has to list the paths then.</summary>
    public bool CyclePaths;

    /// <summary>If this is set, all vehicles take this path.</summary>
    public TrackPath ForceTrackPath;

    [Authored]
    private bool _isSnapped;

    /// <summary>The number of paths that take turns.</summary>
    public int AlternatePathMaxCount { get; private set; }

    /// <summary>The index of the next path.</summary>
    public int CurrentPathIndex { get; private set; }

    public bool IsSnapped
    {
        get => _isSnapped;
        set => _isSnapped = value;
    }

    public static Vector2 AngleToNormal(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * Maths.RadiansPerDegree);
        return new Vector2(cos, sin).Normalized;
    }

    public static float NormalToAngle(Vector2 normal) => MathF.Atan2(normal.Y, normal.X) * Maths.DegreesPerRadian;

    /// <param name="preferedPath">Taken if the anchor neither forces a path nor takes turns.</param>
    /// <param name="doCycle">The next call gets the next path.</param>
    /// <returns>Null where there is none.</returns>
    [AliveOrNull]
    public TrackPath GetTrackPath(TrackPath preferedPath = null, bool doCycle = true)
    {
        if (Alive(ForceTrackPath))
        {
            return ForceTrackPath;
        }
        if (Paths is not { Count: > 0 })
        {
            return null;
        }
        if (!CyclePaths)
        {
            return IfAlive(preferedPath) ?? IfAlive(Paths[0]);
        }
        if (CurrentPathIndex >= Math.Min(AlternatePathMaxCount, Paths.Count))
        {
            CurrentPathIndex = 0;
        }
        var path = Paths[CurrentPathIndex];
        CurrentPathIndex += doCycle ? 1 : 0;
        return IfAlive(path);
    }

    /// <summary>Takes back the last change of path, after a call that only wanted to know what comes next.</summary>
    public void RevertToPreviousPath()
    {
        if (CyclePaths)
        {
            CurrentPathIndex = CurrentPathIndex > 0 ? CurrentPathIndex - 1 : Math.Max(Paths.Count - 1, 0);
        }
    }

    public void SetForceTrackPath(TrackPath path) => ForceTrackPath = path;

    public bool ContainsTrackPath(TrackPath trackPath) => Paths?.Contains(trackPath) is true;

    public void SetLocalNormal(float angle) => LocalNormal = AngleToNormal(angle);

    public void SetLocalNormal(Vector2 normal) => LocalNormal = normal;

    public float GetLocalNormalAngle() => NormalToAngle(LocalNormal);

    public Vector2 GetWorldNormal() => Mirror(LocalNormal);

    public void SetWorldNormal(float angle) => LocalNormal = Mirror(AngleToNormal(Transform.Rotation.Euler.Y + angle));

    public float GetWorldNormalAngle() => NormalToAngle(GetWorldNormal()) - Transform.Rotation.Euler.Y;

    protected override void OnCreated()
    {
        base.OnCreated();
        AnchorPosition = Transform;
        Paths?.RemoveAll(static path => !Alive(path));
        InitializePathCycle();
    }

    protected void InitializePathCycle() => (AlternatePathMaxCount, CurrentPathIndex) = (Paths?.Count ?? 0, 0);

    // In a mirrored piece its side is the other one.
    private Vector2 Mirror(Vector2 normal)
    {
        var scale = Transform.LossyScale;
        return new Vector2(scale.X < 0 ? -normal.X : normal.X, scale.Z < 0 ? -normal.Y : normal.Y);
    }
}
