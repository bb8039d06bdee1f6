using System.Runtime.CompilerServices;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>The soft light that arrives at a place from all sides, kept in nine colours.</summary>
public struct SphericalHarmonicsL2
{
    // With this factor a single light has its own colour on a surface that faces it.
    private const float Scale = 16f / 17;

    private Nine<Color> _colors;

    /// <param name="direction">To the light, at length 1.</param>
    public void AddDirectionalLight(Vector3 direction, Color color, float intensity)
    {
        var parts = Parts(direction);
        for (var i = 0; i < 9; i++)
        {
            _colors[i] += color * (intensity * parts[i]);
        }
    }

    /// <summary>The light on a surface that faces this way.</summary>
    public readonly Color Evaluate(Vector3 normal)
    {
        // The wider a part's waves, the more of it a matt surface gathers.
        var parts = Parts(normal);
        var sum = Color.Clear;
        for (var i = 0; i < 9; i++)
        {
            sum += _colors[i] * (parts[i] * Scale * (i == 0 ? 0.25f : i < 4 ? 0.5f : 0.3125f));
        }
        return sum.WithAlpha(1);
    }

    // Each group (one, three, five) has the squared length 1 for any direction.
    private static Nine<float> Parts(Vector3 way)
    {
        const float Root3 = 1.7320508f;
        var parts = new Nine<float>();
        (parts[0], parts[1], parts[2], parts[3]) = (1, way.X, way.Y, way.Z);
        (parts[4], parts[5], parts[6]) = (Root3 * way.X * way.Y, Root3 * way.Y * way.Z, Root3 * way.Z * way.X);
        (parts[7], parts[8]) = (Root3 / 2 * (way.X * way.X - way.Y * way.Y), (3 * way.Z * way.Z - 1) / 2);
        return parts;
    }

    [InlineArray(9)]
    private struct Nine<T>
    {
        private T _first;
    }
}
