using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Seasonal;
using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.UI;

/// <summary>The gift in its wrapping: whose it is, one sees from colour and badge.</summary>
public class GiftCrateVisual : SceneComponent
{
    private const string ColorProperty = "_Color";
    private const string PictureProperty = "_MainTex";

    /// <summary>Each shows a part of the sheet with all badges.</summary>
    [Authored]
    protected Renderer[] m_BadgeRenderers = [];

    [Authored]
    protected Renderer[] m_ColourRenderers = [];

    /// <summary>Where a season puts its picture in place of the badges.</summary>
    [Authored]
    protected Transform m_SeasonalIconPlace;

    private readonly SeasonalPicture m_SeasonalIcon = new();

    private Vector2 m_CurrentOffset;
    private bool m_IsInitialized;

    /// <summary>From now on it has materials of its own.</summary>
    public void Initialize()
    {
        m_IsInitialized = true;
        ForEachRenderer(static (duplicator, renderer) => duplicator.DuplicateRendererMaterials(renderer));
    }

    public virtual void Dispose()
    {
        m_IsInitialized = false;
        ForEachRenderer(static (duplicator, renderer) => duplicator.RevertRenderer(renderer));
        m_SeasonalIcon.Release();
    }

    public void SetCharacter(CharacterName character, bool allRewardsUnlocked)
    {
        var world = Locator.Get<SandboxAreaService>()?.CurrentWorldType ?? World.NONE;
        var shown = allRewardsUnlocked ? CharacterName.NONE : character;
        m_CurrentOffset = Locator.Get<ABTestService>()?.CharacterProgressionConfig?.UnlockAllProgression == true
            ? CharacterUIDefinition.GetDefaultMaterialOffset(world)
            : CharacterUIDefinition.GetCharacterMaterialOffset(shown, world);
        ApplyOffset();
        if (shown == CharacterName.NONE && world != World.NONE)
        {
            shown = GameConstants.WorldDefaultCharacter.GetValueOrDefault(world);
        }
        var colour = CharacterUIDefinition.GetCharacterCrateColor(shown);
        ForEachMaterial(m_ColourRenderers, material => material.SetColor(ColorProperty, colour));
    }

    /// <summary>Gives the crate the colour of the season, and a picture of the current treat instead of the badges.</summary>
    public void SetSeasonal()
    {
        if (Locator.Get<SeasonalService>() is not { } seasons || seasons.ActiveSeasonalID == SeasonalID.NONE
            || Locator.Get<SeasonalProgressionService>() is not { } progression || progression.SeasonalUIDefinition is not { } looks)
        {
            return;
        }
        foreach (var badge in m_BadgeRenderers)
        {
            IfAlive(badge)?.SceneObject.SetActive(false);
        }
        var colour = looks.GetCrateColor(seasons.ActiveSeasonalID);
        ForEachMaterial(m_ColourRenderers, material => material.SetColor(ColorProperty, colour));
        m_SeasonalIcon.Show(looks.GetCurrencyCrateIconID(progression.CurrentCurrency), Alive(m_SeasonalIconPlace) ? m_SeasonalIconPlace : Transform);
    }

    public void ChangeGiftCrateMaterials(Material material)
    {
        foreach (var renderer in m_ColourRenderers)
        {
            renderer.Material = material;
        }
    }

    // Another crate may have moved the picture that they share.
    protected override void OnEnabled()
    {
        if (m_IsInitialized)
        {
            ApplyOffset();
        }
    }

    private static void ForEachMaterial(Renderer[] renderers, Action<Material> action)
    {
        foreach (var renderer in renderers)
        {
            if (Alive(renderer))
            {
                renderer.SharedMaterials.FindAll(static material => Alive(material)).ForEach(action);
            }
        }
    }

    private void ApplyOffset() => ForEachMaterial(m_BadgeRenderers, material => material.SetTextureOffset(PictureProperty, m_CurrentOffset));

    private void ForEachRenderer(Action<MaterialDuplicator, Renderer> action)
    {
        if (Locator.Get<MaterialDuplicator>() is not { } duplicator)
        {
            return;
        }
        foreach (var renderer in (IEnumerable<Renderer>)[.. m_BadgeRenderers, .. m_ColourRenderers])
        {
            if (Alive(renderer))
            {
                action(duplicator, renderer);
            }
        }
    }
}
