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

    /// <summary>A guest is due, and there is one who hasn't appeared yet.</summary>
    public bool ShouldSpawnCameo => m_CameosQueue > 0 && m_RemainingCameos.Count > 0;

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
        if (!ShouldSpawnCameo || places.SelectMany(static place => place.SurpriseCameoTypes).Intersect(m_RemainingCameos).ToList() is not { Count: > 0 } possible)
        {
            return false;
        }
        var who = possible.GetRandomValue(eSurpriseCameoType.NONE);
        places.Find(place => place.SurpriseCameoTypes.Contains(who)).SpawnCow(GetCameoToSpawn(who));
        return true;
    }

    public void Dispose()
    {
        m_RemainingCameos.Clear();
        Finds?.OnCowSpotted -= OnCowSpotted;
    }

    private WorldObject GetCameoToSpawn(eSurpriseCameoType who)
    {
        m_RemainingCameos.Remove(who);
        m_CameosQueue--;
        return who == eSurpriseCameoType.KELPIN ? m_KelpinWO : m_CowWithPeckoraWO;
    }

    private void OnCowSpotted(WorldObject cow, int cowsTapped)
    {
        if (m_DifficultyData.GetDifficulty().m_SpawnSurpriseCameoEveryXCowTapped is not 0 and var every && cowsTapped % every == 0)
        {
            m_CameosQueue++;
        }
    }
}
