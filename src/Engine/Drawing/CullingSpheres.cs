using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Answers whether places are in a camera's sight, from the first frame on and without a window too.</summary>
public sealed class CullingSpheres : IDisposable
{
    private static readonly List<CullingSpheres> s_all = [];

    // What the camera that was asked for last sees in this picture; most look through the same.
    private static (Camera? Camera, Frustum Sight) s_sight;

    private readonly List<bool> _wasVisible = [];
    private readonly List<int> _bands = [];

    public CullingSpheres() => s_all.Add(this);

    public Camera? Camera { get; set; }

    /// <summary>Centre and radius of each place to watch.</summary>
    public List<(Vector3 Center, float Radius)> Spheres { get; } = [];

    /// <summary>Distances from the camera at which the bands end, rising; beyond the last nothing counts as visible.</summary>
    public float[] Distances { get; set; } = [];

    /// <summary>Told once a frame for each place that came into sight, left it, or changed its band.</summary>
    public Action<int, bool>? Changed { get; set; }

    public bool IsVisible(int sphere) => Alive(Camera) && IsVisible(sphere, new Frustum(Camera.Projection));

    private bool IsVisible(int sphere, in Frustum sight)
    {
        var (center, radius) = Spheres[sphere];
        return sight.Sees(new Bounds(center, Vector3.One * (radius * 2))) && (Distances.Length == 0 || BandOf(sphere) < Distances.Length);
    }

    /// <summary>The first band that reaches as far as the place; the number of bands when none does.</summary>
    public int BandOf(int sphere)
    {
        var band = 0;
        if (Alive(Camera))
        {
            var (center, radius) = Spheres[sphere];
            var distance = MathF.Max(0, Vector3.Distance(center, Camera.Transform.Position) - radius);
            while (band < Distances.Length && distance > Distances[band])
            {
                band++;
            }
        }
        return band;
    }

    public void Dispose()
    {
        Changed = null;
        s_all.Remove(this);
    }

    internal static void UpdateAll()
    {
        s_sight = default;
        for (var i = 0; i < s_all.Count; i++)
        {
            if (s_all[i].Changed is not null)
            {
                s_all[i].Update();
            }
        }
    }

    internal static void Reset() => s_all.Clear();

    private void Update()
    {
        if (Alive(Camera) && s_sight.Camera != Camera)
        {
            s_sight = (Camera, new Frustum(Camera.Projection));
        }
        for (var i = 0; i < Spheres.Count; i++)
        {
            bool isVisible = Alive(Camera) && IsVisible(i, s_sight.Sight), isNew = i >= _wasVisible.Count;
            var band = BandOf(i);
            if (isNew)
            {
                _wasVisible.Add(false);
                _bands.Add(band);
            }
            if (_wasVisible[i] != isVisible || _bands[i] != band)
            {
                _wasVisible[i] = isVisible;
                _bands[i] = band;
                Guard.Raise(Changed, i, isVisible);
            }
        }
    }
}
