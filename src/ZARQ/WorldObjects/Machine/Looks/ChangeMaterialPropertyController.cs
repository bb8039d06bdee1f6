using System.Collections.Generic;
using Engine.Drawing;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Gives an object copies of its materials, so that changes don't reach other objects.</summary>
public class ChangeMaterialPropertyController : WorldObjectBaseController
{
    private readonly List<Renderer> _duplicatedRenderers = [];

    /// <summary>The renderer's own material from now on; the same for every call.</summary>
    public Material DuplicateRendererMaterials(Renderer renderer)
    {
        if (!Alive(renderer))
        {
            return null;
        }
        if (!_duplicatedRenderers.Contains(renderer) && Locator.Get<MaterialDuplicator>() is { } duplicator)
        {
            renderer.SharedMaterials = [duplicator.DuplicateMaterial(renderer.SharedMaterials[0], GroupOf(renderer)), .. renderer.SharedMaterials[1..]];
            _duplicatedRenderers.Add(renderer);
        }
        return renderer.SharedMaterials[0];
    }

    public override void Dispose()
    {
        base.Dispose();
        if (Locator.Get<MaterialDuplicator>() is { } duplicator)
        {
            foreach (var renderer in _duplicatedRenderers)
            {
                duplicator.DeleteGroupMaterial(GroupOf(renderer));
            }
        }
        _duplicatedRenderers.Clear();
    }

    private string GroupOf(Renderer renderer) => $"MaterialController{InstanceId}{renderer.InstanceId}";
}
