using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Racing;

/// <summary>How well opponents race, level by level. Beyond the last one they are as good as the player.</summary>
public sealed class AIDifficultyProgression : DataAsset
{
    private const float EXTRA_COOLDOWN_BEYOND = 3;

    [Authored]
    private List<AIDifficulty> m_AIDifficulty = [];

    public float GetAIMaxVelocityRatio(int level) => Find(level)?.m_MaxPlayerSpeedRatio ?? 1;

    public float GetAIRaceStartBoostRatio(int level) => Find(level)?.m_RaceStartBoostRatio ?? 1;

    public float GetAITrickChanceRatio(int level) => Find(level)?.m_StuntChanceRatio ?? 1;

    /// <summary>In seconds.</summary>
    public float GetAIExtraBoostCooldownTime(int level) => Find(level)?.m_ExtraBoostCoolDownTime ?? EXTRA_COOLDOWN_BEYOND;

    private AIDifficulty Find(int level) => level < m_AIDifficulty.Count ? m_AIDifficulty[level] : null;

    /// <summary>One level of difficulty. Its index in the list counts.</summary>
    [Serializable]
    public sealed class AIDifficulty
    {
        /// <summary>Only for people who read the list.</summary>
        public int m_Level;

        /// <summary>A share of the player's top speed.</summary>
        public float m_MaxPlayerSpeedRatio = 0.65f;

        /// <summary>In seconds.</summary>
        public float m_ExtraBoostCoolDownTime = 3;

        /// <summary>A share of the longest boost at the start.</summary>
        public float m_RaceStartBoostRatio = 0.25f;

        public float m_StuntChanceRatio = 1;
    }
}
