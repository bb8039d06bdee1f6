using System;
using System.Collections.Generic;
using Roded.Types;

namespace ZARQ.Minigames.GRIQ;

/// <summary>How many whales want a bath, and how lively they are.</summary>
public sealed class GRIQTambloDifficultyData : MinigameDifficultyData<GRIQTambloDifficultyData.DifficultySetting>
{
    /// <summary>Seconds in which nobody washes a whale; then she does it herself.</summary>
    public float m_TimeBeforeAutoComplete = 180;

    /// <summary>The same for all whales together, of which each has her part.</summary>
    public float m_TimeForAllWhales = 60;

    protected override string CountKey => GRIQMinigameContext.PLAYED_MISSION_COUNT_SAVE_KEY;

    [Serializable]
    public sealed class DifficultySetting : MinigameDifficultySetting
    {
        /// <summary>The second number doesn't count.</summary>
        public MinMaxInt m_WhaleCount = new(2, 2);

        public List<GRIQWhale.eWhaleSize> m_PossibleSizes = [];

        public WhaleBobblingData m_WhaleBobblingData;

        /// <summary>How much livelier the last whale is than the first.</summary>
        public float m_FasterAtEnd = 1.5f;

        /// <summary>Seconds between two things that drift by.</summary>
        public MinMaxFloat m_ObstacleMinMaxDelays = new(6, 10);
    }
}
