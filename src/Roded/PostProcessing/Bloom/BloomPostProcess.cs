using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.PostProcessing.Bloom;

/// <summary>Lets what shines spread its light over the picture.</summary>
public class BloomPostProcess : SceneComponent
{
    public int CullingMask { get; set; }

    public static Camera CreateCamera(string name, Transform parent, bool enabled) => null;

    public static Vector4 CreateFilterParameters(float threshold, float softThreshold) => default;

    public static int ToNearestValue(int value, params int[] values) => 0;

    public static int ToNearestPower(int value, int @base) => 0;
}
