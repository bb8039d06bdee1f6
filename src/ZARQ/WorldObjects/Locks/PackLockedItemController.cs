using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Worlds;

namespace ZARQ.WorldObjects;

/// <summary>An item whose world may not be on the device yet, or not in the game at all.</summary>
public class PackLockedItemController : LockedItemController
{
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

    /// <summary>Stands in the way of what the game doesn't have yet.</summary>
    [Authored]
    protected SceneObject m_UnavailableBlocker;
}
