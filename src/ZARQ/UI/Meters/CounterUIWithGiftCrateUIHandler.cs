using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using Roded.Types;
using ZARQ.Assets;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace ZARQ.UI;

/// <summary>A meter with a gift at its end, which looks different in each world.</summary>
public class CounterUIWithGiftCrateUIHandler : CounterUIHandler
{
    [Authored]
    protected GiftCrateVisual m_GiftRenderer;

    /// <summary>If a world has several entries, the last one counts.</summary>
    [Authored]
    protected List<CratePerLocation> m_OverridePerLocationGiftRenderer = [];

    private GiftCrateVisual m_ActiveGiftCrateVisual;

    [AliveOrNull]
    public GiftCrateVisual GiftRenderer => m_ActiveGiftCrateVisual;

    public override Transform GiftCrate => GiftRenderer?.Transform.Parent;

    public override void Initialize(UIService uiService)
    {
        base.Initialize(uiService);
        IfAlive(m_GiftRenderer)?.Initialize();
        m_OverridePerLocationGiftRenderer.ForEach(static crate => IfAlive(crate.m_GiftRenderer)?.Initialize());
        ChooseCrate();
        if (Locator.Get<SandboxAreaService>() is { } areas)
        {
            areas.CurrentAreaChanged += OnAreaChanged;
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        if (Locator.Get<SandboxAreaService>() is { } areas)
        {
            areas.CurrentAreaChanged -= OnAreaChanged;
        }
        IfAlive(m_GiftRenderer)?.Dispose();
        m_OverridePerLocationGiftRenderer.ForEach(static crate => IfAlive(crate.m_GiftRenderer)?.Dispose());
    }

    public override void OnLoadingScreenShown()
    {
        base.OnLoadingScreenShown();
        GiftRenderer?.SceneObject.SetActive(true);
    }

    protected override ItemProgressionService ItemProgressionService() => Locator.Get<CharacterProgressionService>();

    protected override void ShowLoadingScreen(TimelinePlayer timeline)
    {
        base.ShowLoadingScreen(timeline);
        GiftRenderer?.SceneObject.SetActive(false);
        ChooseCrate();
    }

    private void OnAreaChanged(Location previous, Location current) => ChooseCrate();

    private void ChooseCrate()
    {
        m_ActiveGiftCrateVisual = m_GiftRenderer;
        if (Locator.Get<SandboxAreaService>() is { } areas)
        {
            var here = m_OverridePerLocationGiftRenderer.FindAll(crate => crate.m_WorldType == areas.CurrentWorldType);
            foreach (var crate in m_OverridePerLocationGiftRenderer)
            {
                // Several worlds may share one.
                IfAlive(crate.m_GiftRenderer)?.SceneObject.SetActive(here.Exists(entry => entry.m_GiftRenderer == crate.m_GiftRenderer));
            }
            m_ActiveGiftCrateVisual = here.Count > 0 ? here[^1].m_GiftRenderer : m_GiftRenderer;
        }
        IfAlive(m_GiftRenderer)?.SceneObject.SetActive(m_ActiveGiftCrateVisual == m_GiftRenderer);
    }

    /// <summary>The gift of one world.</summary>
    [Serializable]
    public sealed class CratePerLocation
    {
        public GiftCrateVisual m_GiftRenderer;
        public AssetVisual m_AssetVisual;
        public AnimationController m_OpenAnimator;
        public string m_OpenTrigger = "";
        public string m_CloseTrigger = "";

        [TypeSafeEnum(typeof(World))]
        public string m_WorldType = "NONE";
    }
}
