using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Minigames;

namespace ZARQ.Missions;

/// <summary>One mission of the squad: whose it is, how Kestan tells of it, and the minigame it leads to.</summary>
public class HeroMissionData : DataAsset
{
    [Authored]
    private CharacterMissionData m_CharacterMissionData;

    [Authored]
    private MinigameDifficultyData m_DifficultyData;

    public CharacterMissionData MissionData => m_CharacterMissionData;

    public MinigameDifficultyData DifficultyData => m_DifficultyData;

    public sealed class CharacterMissionData
    {
        public string m_MissionName = "";
        public CharacterName m_Name;

        /// <summary>The asset with the moves of the briefing.</summary>
        public string m_XmlAddressableKey = "";

        public string m_FlowAction = "";
        public string m_VoiceOverSequence = "";
        public List<CharacterMissionDataSFX> m_SFXs = [];
    }

    public sealed class CharacterMissionDataSFX
    {
        public string m_SFX = "";

        /// <summary>Seconds after the briefing's moves begin.</summary>
        public float m_PlayTimeStamp;
    }
}
