using System;
using Engine.Objects;
using Roded.Configurations;
using Roded.Configurations.Filtering;
using Roded.Json;

namespace ZARQ.Progression;

/// <summary>How many treats each prize costs.</summary>
public sealed class CharacterProgressionConfig : FilterableConfiguration
{
    public const string FILENAME = "CharacterProgression";

    public const string CHARACTER_UNLOCKS_SAVE_KEY_FORMAT = "{0}Unlocks";

    public const int MAX_ITEMS_PER_CHARACTER = 10;

    /// <summary>No prize costs more.</summary>
    public const int MOST_TREATS = 1000;

    [Authored]
    private int m_FirstPrizeTreatCount = DEFAULTS.FIRST_PRIZE_TREAT_COUNT;

    [Authored]
    private int m_IncrementalPrizeTreatCount = DEFAULTS.INCREMENTAL_PRIZE_TREAT_COUNT;

    [Authored]
    private int m_MaxPrizeTreatCount = DEFAULTS.MAX_PRIZE_TREAT_COUNT;

    [Authored]
    private int m_SuperTreatCount = DEFAULTS.SUPER_TREAT_PRIZE_COUNT;

    [Authored]
    private bool m_UnlockAllProgression = DEFAULTS.UNLOCK_ALL_PROGRESSION;

    private static CharacterProgressionConfig s_default;

    /// <summary>The values that count without a configuration file.</summary>
    public static CharacterProgressionConfig Default => Alive(s_default) ? s_default : s_default = Create<CharacterProgressionConfig>();

    public override string Key => FILENAME;

    public int FirstPrizeTreatCount => m_FirstPrizeTreatCount;

    /// <summary>By how much each prize costs more than the one before.</summary>
    public int IncrementalPrizeTreatCount => m_IncrementalPrizeTreatCount;

    public int MaxPrizeTreatCount => m_MaxPrizeTreatCount;

    /// <summary>The number of treats for a super treat, after all items have been unlocked.</summary>
    public int SuperTreatPrizeCount => m_SuperTreatCount;

    public bool UnlockAllProgression => m_UnlockAllProgression;

    public static bool IsIndexUnlocked(int unlockStatus, int itemIndex) => itemIndex < unlockStatus;

    public int GetPrizeRequirement(int prizeIndex)
        => (int)Math.Min(m_FirstPrizeTreatCount + (long)prizeIndex * m_IncrementalPrizeTreatCount, m_MaxPrizeTreatCount);

    protected override void LoadFromJsonFile(JsonFile file)
    {
        Read(ref m_FirstPrizeTreatCount, nameof(m_FirstPrizeTreatCount), 1);
        Read(ref m_IncrementalPrizeTreatCount, nameof(m_IncrementalPrizeTreatCount), 0);
        Read(ref m_MaxPrizeTreatCount, nameof(m_MaxPrizeTreatCount), 1);
        Read(ref m_SuperTreatCount, nameof(m_SuperTreatCount), 1);
        m_UnlockAllProgression = file.GetBoolValue(nameof(m_UnlockAllProgression), m_UnlockAllProgression);

        // Gifts for nothing would bury the player, and those that are too dear never come.
        void Read(ref int count, string name, int least) => count = file.GetIntValue(name, count).Within(least, MOST_TREATS, name);
    }

    public static class DEFAULTS
    {
        public const int FIRST_PRIZE_TREAT_COUNT = 10;
        public const int INCREMENTAL_PRIZE_TREAT_COUNT = 10;
        public const int MAX_PRIZE_TREAT_COUNT = 100;
        public const int SUPER_TREAT_PRIZE_COUNT = 30;
        public const bool UNLOCK_ALL_PROGRESSION = false;
    }
}
