using System;

namespace ZARQ.Minigames.DUVK;

/// <summary>How fast the river is, and how much has to be fished out of it.</summary>
public sealed class DUVKDifficultyData : MinigameDifficultyData<DUVKDifficultyData.DifficultySetting>
{
    public const string DUVK_MINIGAME_COUNT = "DUVKMinigameCount";

    protected override string CountKey => DUVK_MINIGAME_COUNT;

    [Serializable]
    public sealed class DifficultySetting : MinigameDifficultySetting
    {
        // In metres a second.
        public float m_DefaultSpeed = 10;

        /// <summary>After a crash.</summary>
        public float m_SlowSpeed = 4;

        public float m_JumpSpeed = 13;

        /// <summary>How much faster it is when the meter is nearly full.</summary>
        public float m_FasterAtEnd = 1.3f;

        /// <summary>Seconds that a crash lasts.</summary>
        public float m_SlowDuration = 1.4f;

        /// <summary>Seconds after the start of a crash in which there is no other.</summary>
        public float m_InvulnerabilityDuration = 3;

        public int m_ScorePerTreat = 1;
        public int m_ScoreTreatBag = 5;

        /// <summary>Fills the meter.</summary>
        public int m_TotalTreatScore = 60;

        /// <summary>A player who steers and has half of the treats within this number of seconds gets more treats, on a faster river.</summary>
        public float m_QuickHalf = 42;

        public int m_MoreForQuickPlayers = 40;
        public float m_FasterForQuickPlayers = 1.15f;

        /// <summary>So many must have been missed before the river brings more.</summary>
        public int m_PityTreatsRequirement = 8;

        /// <summary>So many stretches without a guest lie between two with one.</summary>
        public int m_CameoRequirement = 3;
    }
}
