using System;
using System.Collections.Generic;
using System.Linq;
using System.Runtime.CompilerServices;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.VFX;

/// <summary>Draws a bright line around something that can be played with.</summary>
public class OutlineEffect : SceneComponent, IDisposable
{
    // Where the outline's shader looks for the way outwards.
    private const int NormalSet = 3;

    /// <summary>All below this object when none are named.</summary>
    [Authored]
    private List<MeshRenderer> m_Renderers = [];

    private Material[] m_Materials = [];
    private bool m_EffectEnabled;

    /// <param name="mask">May be missing.</param>
    /// <param name="appliedMeshes">Those that know their way outwards already; shared by all outlines.</param>
    public void Initialize(Material fill, Material mask, ConditionalWeakTable<Mesh, object> appliedMeshes)
    {
        m_Materials = [.. new[] { fill, mask }.Where(Alive)];
        if (m_Renderers.Count == 0)
        {
            m_Renderers = GetComponentsInChildren<MeshRenderer>(includeInactive: true);
        }
        foreach (var renderer in m_Renderers)
        {
            if (Alive(renderer) && Alive(renderer.Mesh) && appliedMeshes.TryAdd(renderer.Mesh, string.Empty))
            {
                renderer.Mesh.SetTexCoords(NormalSet, SmoothNormals(renderer.Mesh));
            }
        }
    }

    public void EnableEffect()
    {
        if (!m_EffectEnabled)
        {
            m_EffectEnabled = true;
            m_Renderers.ForEach(renderer => IfAlive(renderer)?.AddMaterials(m_Materials));
        }
    }

    public void DisableEffect()
    {
        if (m_EffectEnabled)
        {
            m_EffectEnabled = false;
            m_Renderers.ForEach(renderer => IfAlive(renderer)?.RemoveMaterials(m_Materials));
        }
    }

    public void Dispose() => m_Materials = [];

    // Corners that lie in one place go the same way, so that hard edges don't tear the line open.
    private static Vector4[] SmoothNormals(Mesh mesh)
    {
        var sums = new Dictionary<Vector3, Vector3>(mesh.Vertices.Length);
        for (var i = 0; i < mesh.Normals.Length; i++)
        {
            sums[mesh.Vertices[i]] = sums.GetValueOrDefault(mesh.Vertices[i]) + mesh.Normals[i];
        }
        return [.. mesh.Vertices.Select(place => new Vector4(sums.GetValueOrDefault(place).Normalized, 0))];
    }
}
