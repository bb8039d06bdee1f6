using System.Collections.Generic;
using Engine.Objects;
using Roded.Saving;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.Missions;

/// <summary>Which mission comes next: one after the other, and the very first is that of the pup that is played.</summary>
public sealed class HeroMissionGenerator : SceneComponent
{
    public static class SaveManagerKeys
    {
        public const string CURRENT_MISSION_INDEX_KEY = "CurrentHeroMissionIndex";
    }

    [Authored]
    private List<HeroMissionData> m_AvailableHeroMissions = [];

    private int m_CurrentMissionIndex = -1;

    private static bool IsFtuxMission => SaveManager.Existing?.Load(HeroModeService.FTUX_MISSION_COMPLETED, false) != true;

    public void Initialize() => LoadMissions();

    public void Dispose()
    {
    }

    /// <summary>The next call gets another one. Null when there is none at all.</summary>
    [AliveOrNull]
    public HeroMissionData GenerateMission()
    {
        m_CurrentMissionIndex = GetCurrentMissionIndex();
        var mission = QueryNextMission();
        IncrementMissionIndex();
        return mission;
    }

    /// <summary>The next mission, which stays the next one.</summary>
    [AliveOrNull]
    public HeroMissionData QueryNextMission() => m_AvailableHeroMissions.Count > 0 ? m_AvailableHeroMissions[GetCurrentMissionIndex()] : null;

    private int GetCurrentMissionIndex()
        => IsFtuxMission ? GetNextMission(Locator.Get<CharacterService>()?.CurrentCharacter?.CharacterName ?? CharacterName.DORVO) : m_CurrentMissionIndex;

    private int GetNextMission(CharacterName pup) => m_AvailableHeroMissions.FindIndex(mission => mission.MissionData.m_Name == pup) is >= 0 and var index ? index : m_CurrentMissionIndex;

    private void IncrementMissionIndex()
    {
        for (var i = 0; i < m_AvailableHeroMissions.Count; i++)
        {
            var next = (m_CurrentMissionIndex + 1 + i) % m_AvailableHeroMissions.Count;
            if (GameConstants.IsUnlocked(m_AvailableHeroMissions[next].MissionData.m_Name))
            {
                m_CurrentMissionIndex = next;
                SaveMissions();
                return;
            }
        }
    }

    private void LoadMissions()
    {
        m_CurrentMissionIndex = SaveManager.Existing?.Load(SaveManagerKeys.CURRENT_MISSION_INDEX_KEY, -1) ?? -1;
        if (m_CurrentMissionIndex < 0)
        {
            m_CurrentMissionIndex = -1;
            IncrementMissionIndex();
        }
        // The saved number may come from a version or machine with more missions.
        m_CurrentMissionIndex = m_AvailableHeroMissions.Count > 0 ? System.Math.Max(0, m_CurrentMissionIndex) % m_AvailableHeroMissions.Count : m_CurrentMissionIndex;
    }

    private void SaveMissions() => SaveManager.Existing?.Save(SaveManagerKeys.CURRENT_MISSION_INDEX_KEY, m_CurrentMissionIndex, allowICloud: true);
}
