using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.QELT;

public enum eSurpriseCameoType
{
    NONE = 0,
    PECKORA = 1,
    KELPIN = 3,
}

/// <summary>After every few cows somebody is on a visit in the street, each only once.</summary>
public sealed class SurpriseCameoHandler : SceneComponent, IDisposable
{
    [Authored, Needed]
    private QELTDifficultyData m_DifficultyData;

    /// <summary>The captain in his bath.</summary>
    [Authored]
    private WorldObject m_KelpinWO;

    /// <summary>A cow with a hen.</summary>
    [Authored]
    private WorldObject m_CowWithPeckoraWO;

    private readonly List<eSurpriseCameoType> m_RemainingCameos = [];

    // Earned, and not yet placed.
    private int m_CameosQueue;

    [AliveOrNull]
    private static CowSpottingController Finds => Locator.Get<CharacterService>()?.CurrentCharacter?.GetCharacterController<CowSpottingController>();

    public void Initialize()
    {
        m_RemainingCameos.AddRange([eSurpriseCameoType.PECKORA, eSurpriseCameoType.KELPIN]);
        Finds?.OnCowSpotted += OnCowSpotted;
    }

    /// <summary>Puts somebody in one of these places, if it is time for that.</summary>
    public bool TrySpawn(List<CowSpawnAnchor> places)
    {
        if (m_CameosQueue < 1 || places.SelectMany(static place => place.SurpriseCameoTypes).Intersect(m_RemainingCameos).ToList() is not { Count: > 0 } possible)
        {
            return false;
        }
        var who = possible.GetRandomValue(eSurpriseCameoType.NONE);
        m_RemainingCameos.Remove(who);
        m_CameosQueue--;
        places.Find(place => place.SurpriseCameoTypes.Contains(who)).SpawnCopyOf(who == eSurpriseCameoType.KELPIN ? m_KelpinWO : m_CowWithPeckoraWO);
        return true;
    }

    public void Dispose()
    {
        m_RemainingCameos.Clear();
        Finds?.OnCowSpotted -= OnCowSpotted;
    }

    private void OnCowSpotted(WorldObject cow, int cowsTapped)
    {
        if (m_DifficultyData.GetDifficulty().m_SpawnSurpriseCameoEveryXCowTapped is not 0 and var every && cowsTapped % every == 0)
        {
            m_CameosQueue++;
        }
    }
}
