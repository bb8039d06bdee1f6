using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Saving;
using Roded.Types;

namespace ZARQ.WorldObjects;

/// <summary>How many things are hidden, and how fast the shore passes: more for players who have won more often.</summary>
public class HiddenObjectDifficultyData : DataAsset
{
    [Serializable]
    public class DifficultySetting
    {
        [Authored]
        private string m_DifficultyTelemetryString = "";

        /// <summary>The number of games won for which it is meant.</summary>
        [Authored]
        private int m_CompletionToUnlockDifficulty;

        [Authored]
        private int m_MaxCollectibles = 10;

        [Authored]
        private float m_WorldScrollingSpeed = 3;

        /// <summary>From 0 to 1.</summary>
        [Authored]
        private float m_CollectiblesBehindPropsOdds;

        /// <summary>The larger number never comes.</summary>
        [Authored]
        private MinMaxInt m_CollectiblesToSpawnPerSection = new(1, 3);

        [Authored]
        private MinMaxInt m_PropsToSpawnPerSection = new(1, 3);

        public string DifficultyTelemetryString => m_DifficultyTelemetryString;

        public int CompletionToUnlockDifficulty => m_CompletionToUnlockDifficulty;

        public int MaxCollectibles => m_MaxCollectibles;

        public float WorldScrollingSpeed => m_WorldScrollingSpeed;

        public float CollectiblesBehindPropsOdds => m_CollectiblesBehindPropsOdds;

        public MinMaxInt CollectiblesToSpawnPerSection => m_CollectiblesToSpawnPerSection;

        public MinMaxInt PropsToSpawnPerSection => m_PropsToSpawnPerSection;
    }

    public const string HIDDEN_OBJECT_GAME_COUMT = "HiddenObjectCount";

    [Authored]
    private List<DifficultySetting> m_DifficultySettings = [];

    private DifficultySetting m_LoadedDifficulty;

    /// <summary>The one that is nearest to the number of games won; the same until it is cleared.</summary>
    public DifficultySetting GetDifficulty()
    {
        if (m_LoadedDifficulty is not null)
        {
            return m_LoadedDifficulty;
        }
        var won = SaveManager.Instance.Load(HIDDEN_OBJECT_GAME_COUMT, 0);
        foreach (var setting in m_DifficultySettings)
        {
            if (m_LoadedDifficulty is null || Math.Abs(won - setting.CompletionToUnlockDifficulty) <= Math.Abs(won - m_LoadedDifficulty.CompletionToUnlockDifficulty))
            {
                m_LoadedDifficulty = setting;
            }
        }
        return m_LoadedDifficulty;
    }

    public void SaveCompletionCount() => SaveManager.Instance.Save(HIDDEN_OBJECT_GAME_COUMT, SaveManager.Instance.Load(HIDDEN_OBJECT_GAME_COUMT, 0) + 1, true);

    public void ClearLoadedDifficulty() => m_LoadedDifficulty = null;
}
