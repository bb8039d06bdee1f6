using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.Characters;

/// <summary>A part that glows in the pup's colour.</summary>
public sealed class BloomDynamicCharacterVisual : DynamicCharacterVisual
{
    [Authored]
    private List<MeshRenderer> m_BloomRenderers = [];

    public override void Initialize(CharacterAnimationController characterAnimationController)
    {
        base.Initialize(characterAnimationController);
        if (characterAnimationController.Character?.CharacterDefinition is not { } definition || Locator.Get<MaterialDuplicator>() is not { } duplicator)
        {
            return;
        }
        foreach (var renderer in m_BloomRenderers)
        {
            var material = duplicator.DuplicateMaterial(renderer.SharedMaterials[0], GroupOf(renderer));
            material.SetColor("_BloomIntensity", definition.BloomIntensityColor);
            renderer.SharedMaterials[0] = material;
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        if (Locator.Get<MaterialDuplicator>() is not { } duplicator)
        {
            return;
        }
        foreach (var renderer in m_BloomRenderers)
        {
            if (Alive(renderer) && duplicator.GetOriginalMaterial(GroupOf(renderer)) is { } original)
            {
                renderer.SharedMaterials[0] = original;
            }
            duplicator.DeleteGroupMaterial(GroupOf(renderer));
        }
    }

    private string GroupOf(MeshRenderer renderer) => $"{renderer.SceneObject.Name}{InstanceId}";
}
