using System;
using System.Collections.Generic;

namespace ZARQ.Minigames.YOLF;

/// <summary>The part of the meadow in which hens start.</summary>
public enum eChickenZone
{
    CLOSE = 0,
    MEDIUM = 1,
    FAR = 2,
}

/// <summary>How much hay lies in their way.</summary>
public enum eHayBalePlacement
{
    NONE = 0,
    FEW = 1,
    MANY = 2,
}

/// <summary>How many hens there are to bring home, and from where.</summary>
public sealed class YOLFDorvoDifficultyData : MinigameDifficultyData<YOLFDorvoDifficultyData.DifficultySetting>
{
    public DifficultySetting EasyDifficulty => m_EasyDifficulty;

    public DifficultySetting MediumDifficulty => m_MediumDifficulty;

    public DifficultySetting HardDifficulty => m_HardDifficulty;

    protected override string CountKey => YOLFView.YOLF_MINIGAME_COUNT;

    [Serializable]
    public sealed class DifficultySetting : MinigameDifficultySetting
    {
        /// <summary>The number of hens; each game takes another entry.</summary>
        public List<int> m_ChickenCounts = [];

        /// <summary>The hens are spread evenly over these; one may come twice.</summary>
        public List<eChickenZone> m_ChickenSpawnZones = [];

        public eHayBalePlacement m_HayBalePlacement;
    }
}
