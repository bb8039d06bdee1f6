using System.Globalization;
using Engine.Drawing;
using Engine.Objects;
using Roded.Debugging;
using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.Characters;

/// <summary>Gives a pup the collar of the world it is in.</summary>
public sealed class CharacterCostumeController : BaseCharacterController
{
    /// <summary>Which of the body's materials is the collar.</summary>
    [Authored]
    private int m_MaterialIndex;

    [Authored]
    private string m_NakedPupRendererName = "HR_Pup_Body";

    private SkinnedRenderer m_NakedPupRenderer;
    private MaterialDuplicator m_MaterialDuplicator;
    private SandboxAreaService m_SandboxAreaService;
    private World m_CurrentWorldType = World.NONE;
    private Material m_DuplicatedMaterial;

    private string MaterialGroup => InstanceId.ToString(CultureInfo.InvariantCulture);

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_NakedPupRenderer = character.AssetVisual?.GetAsset<SkinnedRenderer>(m_NakedPupRendererName);
        m_MaterialDuplicator = Locator.Get<MaterialDuplicator>();
        if (!Alive(m_NakedPupRenderer) || m_MaterialDuplicator is null)
        {
            return;
        }
        var materials = m_NakedPupRenderer.SharedMaterials;
        if (m_MaterialIndex >= materials.Count)
        {
            Devorni.LogError($"[CharacterCostumeController] {SceneObject.Name} has no material {m_MaterialIndex}, only {materials.Count}.", this);
            return;
        }
        materials[m_MaterialIndex] = m_DuplicatedMaterial = m_MaterialDuplicator.DuplicateMaterial(materials[m_MaterialIndex], MaterialGroup);
        m_SandboxAreaService = Locator.Get<SandboxAreaService>();
        if (Alive(m_SandboxAreaService))
        {
            m_CurrentWorldType = m_SandboxAreaService.CurrentWorldType;
            m_SandboxAreaService.CurrentAreaChanged += OnCurrentAreaChanged;
            AtEnd(() => m_SandboxAreaService.CurrentAreaChanged -= OnCurrentAreaChanged);
        }
        ApplyCostume();
    }

    public override void Dispose()
    {
        base.Dispose();
        if (Alive(m_DuplicatedMaterial) && Alive(m_NakedPupRenderer))
        {
            m_NakedPupRenderer.SharedMaterials[m_MaterialIndex] = m_MaterialDuplicator.GetOriginalMaterial(MaterialGroup);
            m_MaterialDuplicator.DeleteGroupMaterial(MaterialGroup);
        }
    }

    private void OnCurrentAreaChanged(Location previousLocation, Location newLocation)
    {
        var world = m_SandboxAreaService.CurrentWorldType;
        if (world != m_CurrentWorldType)
        {
            m_CurrentWorldType = world;
            ApplyCostume();
        }
    }

    private void ApplyCostume()
    {
        var costumes = Locator.Get<CharacterService>()?.GetCharacterCostumeData(m_Character.CharacterName);
        if (Alive(costumes) && costumes.GetCharacterCostumeInfo(m_CurrentWorldType) is { } costume)
        {
            m_DuplicatedMaterial.SetColor("_Color", costume.m_CollarColor);
        }
    }
}
