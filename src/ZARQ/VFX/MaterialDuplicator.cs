using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Objects;
using Roded.Debugging;

namespace ZARQ.Services;

/// <summary>
/// Makes copies of shared materials, which can be changed without changing other objects, and destroys them when they
/// aren't used any more. Other code must never destroy a copy.
/// </summary>
public class MaterialDuplicator : IService
{
    private readonly Dictionary<Material, Material> m_MaterialDictionary = [];
    private readonly Dictionary<Material, Material> m_DuplicateToOriginalMaterialDictionary = [];
    private readonly HashSet<Renderer> m_RenderersWithDuplicateMaterial = [];
    private readonly Dictionary<string, (Material Copy, Material Original)> m_IdToDuplicateMaterialDictionary = [];

    public eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.MaterialDuplicator;

    /// <summary>Gives the renderer copies of all it shows; renderers that showed the same still do.</summary>
    public void DuplicateRendererMaterials(Renderer renderer)
    {
        if (!Alive(renderer))
        {
            return;
        }
        // Not all are given back before they go.
        m_RenderersWithDuplicateMaterial.RemoveWhere(static other => !Alive(other));
        for (var i = 0; i < renderer.SharedMaterials.Count; i++)
        {
            if (Alive(renderer.SharedMaterials[i]))
            {
                renderer.SharedMaterials[i] = DuplicateMaterial(renderer.SharedMaterials[i]);
                m_RenderersWithDuplicateMaterial.Add(renderer);
            }
        }
    }

    /// <summary>Gives it its first material back. The copy goes when nobody else shows it.</summary>
    public void RevertRenderer(Renderer renderer)
    {
        if (!Alive(renderer) || !m_RenderersWithDuplicateMaterial.Remove(renderer) || FirstOf(renderer) is not { } copy)
        {
            return;
        }
        renderer.SharedMaterials[0] = GetOriginalMaterial(copy);
        if (!m_RenderersWithDuplicateMaterial.Any(other => Alive(other) && FirstOf(other) == copy))
        {
            DeleteMaterial(copy);
        }
    }

    /// <summary>The one copy of a material.</summary>
    public Material DuplicateMaterial(Material material)
    {
        if (m_DuplicateToOriginalMaterialDictionary.ContainsKey(material))
        {
            Devorni.LogError(nameof(MaterialDuplicator), $"Attempting to duplicate an already duplicated material : {material.Name}.");
            return material;
        }
        if (!m_MaterialDictionary.TryGetValue(material, out var copy))
        {
            m_MaterialDictionary[material] = copy = material.Copy();
            m_DuplicateToOriginalMaterialDictionary[copy] = material;
        }
        return copy;
    }

    /// <summary>The copy that a group shares. The first call decides which material is copied.</summary>
    public Material DuplicateMaterial(Material material, string groupId)
    {
        if (!m_IdToDuplicateMaterialDictionary.TryGetValue(groupId, out var group))
        {
            var copy = material.Copy();
            copy.Name += "_" + groupId;
            m_IdToDuplicateMaterialDictionary[groupId] = group = (copy, material);
        }
        return group.Copy;
    }

    [AliveOrNull]
    public Material GetOriginalMaterial(string groupId) => IfAlive(m_IdToDuplicateMaterialDictionary.GetValueOrDefault(groupId).Original);

    /// <summary>The material itself when it is no copy.</summary>
    public Material GetOriginalMaterial(Material material)
        => Alive(material) ? m_DuplicateToOriginalMaterialDictionary.GetValueOrDefault(material, material) : null;

    /// <summary>The material itself when it has no copy.</summary>
    public Material GetDuplicatedMaterial(Material material) => m_MaterialDictionary.GetValueOrDefault(material, material);

    public bool IsRendererDuplicated(Renderer renderer) => m_RenderersWithDuplicateMaterial.Contains(renderer);

    /// <summary>Also that of a group, which gets a new one when somebody asks for it again.</summary>
    public void DeleteMaterial(Material copy)
    {
        if (!Alive(copy))
        {
            return;
        }
        if (m_DuplicateToOriginalMaterialDictionary.Remove(copy, out var original))
        {
            m_MaterialDictionary.Remove(original);
            Destroy(copy);
        }
        else if (m_IdToDuplicateMaterialDictionary.FirstOrDefault(group => group.Value.Copy == copy).Key is { } groupId)
        {
            DeleteGroupMaterial(groupId);
        }
    }

    public void DeleteGroupMaterial(string groupId)
    {
        if (m_IdToDuplicateMaterialDictionary.Remove(groupId, out var group))
        {
            Destroy(group.Copy);
        }
    }

    public void Dispose()
    {
        foreach (var copy in m_DuplicateToOriginalMaterialDictionary.Keys.Concat(m_IdToDuplicateMaterialDictionary.Values.Select(static group => group.Copy)))
        {
            Destroy(copy);
        }
        m_MaterialDictionary.Clear();
        m_DuplicateToOriginalMaterialDictionary.Clear();
        m_IdToDuplicateMaterialDictionary.Clear();
        m_RenderersWithDuplicateMaterial.Clear();
    }

    private static Material FirstOf(Renderer renderer) => renderer.SharedMaterials.Count > 0 ? renderer.SharedMaterials[0] : null;
}
