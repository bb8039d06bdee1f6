using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.VFX;

/// <summary>Draws a bright line around something that can be played with.</summary>
public class OutlineEffect : SceneComponent, IDisposable
{
    [Serializable]
    public class OutlineRenderer
    {
        public MeshRenderer MeshRenderer;

        /// <summary>One for each corner of the mesh; none are worked out when they are needed.</summary>
        public List<Vector3> SmoothedNormals = [];
    }

    [Authored]
    protected List<OutlineRenderer> m_Renderers = [];

    public void Initialize(Material fill, Material mask, HashSet<Mesh> appliedMeshes)
    {
    }

    public void EnableEffect()
    {
    }

    public void DisableEffect()
    {
    }

    public void Dispose()
    {
    }
}
