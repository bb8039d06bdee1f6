using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Configurations;
using ZARQ.Characters;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.WorldObjects;

/// <summary>A thing whose world may not have been downloaded yet, or may not be in the game at all.</summary>
public class PackLockedItemController : LockedItemController
{
    private const string EnclosuresConfigKey = "EnableEnclosures";

    [Authored]
    protected CharacterName m_CharacterPack;

    [Authored]
    protected bool m_CheckSecondaryPacks;

    [Authored]
    protected CharacterName[] m_SecondaryCharacterPacks = [];

    [Authored]
    protected bool _checkLocationDownloaded;

    [Authored]
    protected Location LockedLocation;

    [Authored]
    protected SceneObject m_LockedParent;

    [Authored]
    protected WorldObjectContext m_ReadyContext;

    [Authored]
    protected WorldObjectState m_ForceUnlockedState;

    [Authored]
    protected SceneObject m_BarricadesParent;

    [Authored]
    protected List<SceneObject> m_AdditionalUnlockedParents = [];

    [Authored]
    protected List<SceneObject> m_AdditionalLockedParents = [];

    [Authored]
    protected SceneObject m_AvailableVisuals;

    /// <summary>A barrier before a place that hasn't been downloaded.</summary>
    [Authored]
    protected SceneObject m_UnavailableBlocker;

    public override void Dispose()
    {
        ListenToPayoffs(false);
        base.Dispose();
    }

    public override void SetToLocked()
    {
        base.SetToLocked();
        Show(isUnlocked: false);
        ListenToPayoffs(true);
        RefreshAvailability(isUnlocked: false);
    }

    public override void SetToUnlocked()
    {
        base.SetToUnlocked();
        ListenToPayoffs(false);
        Show(isUnlocked: true);
        if (Alive(m_ForceUnlockedState) && Alive(m_ReadyContext))
        {
            m_ReadyContext.SetState(m_ForceUnlockedState);
            m_ReadyContext.SetInitialState(m_ForceUnlockedState, force: false);
        }
        RefreshAvailability(isUnlocked: true);
    }

    protected override void InitializeLockedItemController() => EvaluateGate();

    private static void SetAllActive(List<SceneObject> things, bool isActive) => things.ForEach(thing => IfAlive(thing)?.SetActive(isActive));

    private void EvaluateGate()
    {
        if (!_checkLocationDownloaded || Locator.Get<SandboxAreaService>()?.IsLocationDownloaded(LockedLocation) != false)
        {
            SetToUnlocked();
            return;
        }
        IfAlive(m_BarricadesParent)?.SetActive(ConfigurationManager.Instance.GetBoolValue(EnclosuresConfigKey, false));
        SetToLocked();
    }

    private void ListenToPayoffs(bool isListening)
    {
        if (Locator.Get<CharacterProgressionService>() is { } progression)
        {
            progression.OnPayoffStarted -= OnPayoffStarted;
            if (isListening)
            {
                progression.OnPayoffStarted += OnPayoffStarted;
            }
        }
    }

    // The world may have arrived in the meantime.
    private void OnPayoffStarted(string prizeId)
    {
        ListenToPayoffs(false);
        EvaluateGate();
    }

    private void Show(bool isUnlocked)
    {
        IfAlive(m_LockedParent)?.SetActive(!isUnlocked);
        SetAllActive(m_AdditionalLockedParents, !isUnlocked);
        SetAllActive(m_AdditionalUnlockedParents, isUnlocked);
    }

    private void RefreshAvailability(bool isUnlocked)
    {
        if (!Alive(m_UnavailableBlocker))
        {
            return;
        }
        var isAvailable = GameConstants.IsAvailableInGame(m_CharacterPack)
            && (!m_CheckSecondaryPacks || Array.TrueForAll(m_SecondaryCharacterPacks, GameConstants.IsAvailableInGame));
        m_UnavailableBlocker.SetActive(!isAvailable);
        IfAlive(m_LockedParent)?.SetActive(isAvailable && !isUnlocked);
        SetAllActive(m_AdditionalLockedParents, !(isUnlocked && isAvailable));
        SetAllActive(m_AdditionalUnlockedParents, isUnlocked && isAvailable);
        IfAlive(m_AvailableVisuals)?.SetActive(isAvailable);
    }
}
