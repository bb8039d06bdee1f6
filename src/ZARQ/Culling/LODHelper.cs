using Engine.Drawing;
using Engine.Objects;

namespace RodedStudios;

/// <summary>Which level of detail a camera would show.</summary>
public static class LODHelper
{
    /// <summary>As many as there are levels when it is too small to be shown.</summary>
    public static int GetVisibleLOD(LodGroup group, Camera camera) => 0;

    /// <summary>How much of the picture's height it fills.</summary>
    public static float GetRelativeHeight(LodGroup group, Camera camera) => 0;

    public static int GetMaxLOD(LodGroup group) => group.Levels.Count;

    public static float GetWorldSpaceSize(LodGroup group) => GetWorldSpaceScale(group.Transform) * group.Size;

    public static float DistanceToRelativeHeight(Camera camera, float distance, float size) => 0;

    public static float GetWorldSpaceScale(Transform transform) => 1;
}
