using System;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace RodedStudios;

/// <summary>Which level of detail a camera would show.</summary>
public static class LODHelper
{
    /// <summary>As many as there are levels when it is too small to be shown.</summary>
    /// <param name="camera">Null for the one whose picture is shown.</param>
    public static int GetVisibleLOD(LodGroup group, Camera camera)
    {
        camera = IfAlive(camera) ?? Picture.MainCamera;
        var height = GetRelativeHeight(group, camera);
        var level = group.Levels.FindIndex(candidate => height >= candidate.ScreenHeight);
        return level < 0 ? GetMaxLOD(group) : level;
    }

    /// <summary>How much of the picture's height it fills.</summary>
    public static float GetRelativeHeight(LodGroup group, Camera camera)
        => DistanceToRelativeHeight(camera, Vector3.Distance(group.Transform.Position, camera.Transform.Position) / LodGroup.Bias, GetWorldSpaceSize(group));

    public static int GetMaxLOD(LodGroup group) => group.Levels.Count;

    public static float GetWorldSpaceSize(LodGroup group) => GetWorldSpaceScale(group.Transform) * group.Size;

    public static float DistanceToRelativeHeight(Camera camera, float distance, float size)
        => size * 0.5f / (camera.IsOrthographic ? camera.OrthographicSize : MathF.Tan(camera.FieldOfView * Maths.RadiansPerDegree * 0.5f) * distance);

    public static float GetWorldSpaceScale(Transform transform)
    {
        var scale = transform.LossyScale;
        return MathF.Max(MathF.Abs(scale.X), MathF.Max(MathF.Abs(scale.Y), MathF.Abs(scale.Z)));
    }
}
