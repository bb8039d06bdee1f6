using System;
using System.Collections.Generic;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Threading.Tasks;
using Engine.Content;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.VFX;

/// <summary>Draws a bright line around something that can be played with.</summary>
public class OutlineEffect : SceneComponent, IContentHooks, IDisposable
{
    // Much work for a detailed mesh, so it begins in the background as soon as there is something that may get a line.
    private static readonly ConditionalWeakTable<Mesh, Task<Vector4[]>> s_waysOutwards = [];

    /// <summary>Empty for all renderers below this object.</summary>
    [Authored]
    private List<MeshRenderer> m_Renderers = [];

    private Material[] m_Materials = [];
    private bool m_EffectEnabled;

    public void AfterRead()
    {
        foreach (var renderer in FindRenderers())
        {
            if (Picture.IsPainted && Alive(renderer) && Alive(renderer.Mesh))
            {
                FindWayOutwards(renderer.Mesh);
            }
        }
    }

    /// <param name="mask">May be missing.</param>
    /// <param name="appliedMeshes">Those that know their way outwards already; shared by all outlines.</param>
    public void Initialize(Material fill, Material mask, ConditionalWeakTable<Mesh, object> appliedMeshes)
    {
        m_Materials = [.. new[] { fill, mask }.Where(Alive)];
        m_Renderers = FindRenderers();
        foreach (var renderer in m_Renderers)
        {
            if (Picture.IsPainted && Alive(renderer) && Alive(renderer.Mesh) && appliedMeshes.TryAdd(renderer.Mesh, string.Empty)
                && FindWayOutwards(renderer.Mesh).Result is var ways && renderer.Mesh.GetTexCoords(Mesh.OutlineSet) != ways)
            {
                renderer.Mesh.SetTexCoords(Mesh.OutlineSet, ways);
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

    private List<MeshRenderer> FindRenderers() => m_Renderers.Count > 0 ? m_Renderers : GetComponentsInChildren<MeshRenderer>(includeInactive: true);

    private static Task<Vector4[]> FindWayOutwards(Mesh mesh) => s_waysOutwards.GetValue(mesh, static mesh =>
    {
        var (vertices, normals) = (mesh.Vertices, mesh.Normals);
        return Task.Run(() => SmoothNormals(vertices, normals));
    });

    // Corners that lie in one place go the same way, so that hard edges don't tear the line open.
    private static Vector4[] SmoothNormals(Vector3[] vertices, Vector3[] normals)
    {
        var sums = new Dictionary<Vector3, Vector3>(vertices.Length);
        for (var i = 0; i < normals.Length; i++)
        {
            CollectionsMarshal.GetValueRefOrAddDefault(sums, vertices[i], out _) += normals[i];
        }
        return Array.ConvertAll(vertices, place => new Vector4(sums.GetValueOrDefault(place).Normalized, 0));
    }
}
