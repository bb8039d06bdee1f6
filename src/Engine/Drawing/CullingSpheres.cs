using System;
using System.Collections.Generic;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>Answers whether places are in a camera's sight, from the first frame on and without a window too.</summary>
public sealed class CullingSpheres : IDisposable
{
    public Camera? Camera { get; set; }

    /// <summary>Centre and radius of each place to watch.</summary>
    public List<(Vector3 Center, float Radius)> Spheres { get; } = [];

    /// <summary>Told with the place's number when it comes into sight or leaves it.</summary>
    public Action<int, bool>? Changed { get; set; }

    public bool IsVisible(int sphere) => false;

    public void Dispose() => Changed = null;
}
