using System;
using Roded.Types;

namespace ZARQ.Minigames.QELT;

/// <summary>How many cows there are to find, and how well they hide.</summary>
public sealed class QELTDifficultyData : MinigameDifficultyData<QELTDifficultyData.DifficultySetting>
{
    public const string QELT_MINIGAME_COUNT = "QELTMinigameCount";

    /// <summary>Seconds without a find until the street slows down and a hand shows one.</summary>
    public float m_SlowdownHintDelay = 10;

    /// <summary>Seconds until Lirra has found all cows for a player who does nothing.</summary>
    public float m_TimeForAllCows = 115;

    /// <summary>Metres a second meanwhile.</summary>
    public float m_SlowdownSpeed = 0.5f;

    /// <summary>After so many cows each time Lirra turns a somersault; 0 is never, -1 always.</summary>
    public int m_LirraLoopEveryXCowsSpotted = 4;

    /// <summary>Seconds between two visits of Dorvo's.</summary>
    public float m_DorvoCameoFrequency = 15;

    /// <summary>Metres a second past Lirra, from the left and from the right.</summary>
    public MinMaxInt m_DorvoCameoSpeed = new(7, 9);

    protected override string CountKey => QELT_MINIGAME_COUNT;

    [Serializable]
    public sealed class DifficultySetting : MinigameDifficultySetting
    {
        public int m_MaxCowsToSpot = 5;

        /// <summary>Metres a second.</summary>
        public float m_WorldScrollingSpeed = 2.5f;

        /// <summary>How much faster it is with the last cow.</summary>
        public float m_FasterAtEnd = 1.3f;

        /// <summary>From 0 to 1.</summary>
        public float m_CowsBehindPropsOdds = 0.5f;

        /// <summary>Seconds that a cow stays in its window; it never leaves it when one of them is -1.</summary>
        public MinMaxFloat m_CowInBuildingMovementFrequency = new(-1, -1);

        // In one section of the street. The second number doesn't count.
        public MinMaxInt m_CowsToSpawnPerSection = new(2, 3);
        public MinMaxInt m_PropsToSpawnPerSection = new(2, 4);

        /// <summary>After so many cows each time somebody comes on a visit; 0 is never, -1 always.</summary>
        public int m_SpawnSurpriseCameoEveryXCowTapped = 2;

        internal bool DoCowsMove => m_CowInBuildingMovementFrequency is { Min: not -1, Max: not -1 };
    }
}
