using System;
using System.Collections.Generic;
using System.Globalization;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Services;

/// <summary>Some renderers that change their looks together, and nobody else with them.</summary>
public sealed class SharedMaterialGroup : SceneComponent, IDisposable
{
    [Authored]
    private Material m_ReferenceMaterial;

    [Authored]
    private List<Renderer> m_Renderers = [];

    /// <summary>The copy they share, from <see cref="Initialize"/> on.</summary>
    [AliveOrNull]
    public Material DuplicatedMaterial { get => IfAlive(field); private set; }

    private string GroupId => InstanceId.ToString(CultureInfo.InvariantCulture);

    public void Initialize()
    {
        if (DuplicatedMaterial is not null)
        {
            return;
        }
        DuplicatedMaterial = Locator.Get<MaterialDuplicator>().DuplicateMaterial(m_ReferenceMaterial, GroupId);
        foreach (var renderer in m_Renderers)
        {
            if (renderer.SharedMaterials.Count > 0 && renderer.SharedMaterials[0] == m_ReferenceMaterial)
            {
                renderer.SharedMaterials[0] = DuplicatedMaterial;
            }
        }
    }

    public void Dispose()
    {
        if (DuplicatedMaterial is null)
        {
            return;
        }
        if (Locator.Get<MaterialDuplicator>() is { } duplicator)
        {
            duplicator.DeleteGroupMaterial(GroupId);
        }
        else
        {
            Destroy(DuplicatedMaterial);
        }
        DuplicatedMaterial = null;
    }

    protected override void OnDestroyed() => Dispose();
}
