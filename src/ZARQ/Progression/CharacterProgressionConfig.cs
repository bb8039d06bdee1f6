using System;
using Engine.Objects;
using Roded.Configurations.Filtering;
using Roded.Json;

namespace ZARQ.Progression;

/// <summary>How many treats each prize costs.</summary>
public sealed class CharacterProgressionConfig : FilterableConfiguration
{
    public const string FILENAME = "CharacterProgression";

    public const string CHARACTER_UNLOCKS_SAVE_KEY_FORMAT = "{0}Unlocks";

    public const int MAX_ITEMS_PER_CHARACTER = 10;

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

    /// <summary>What holds without a document.</summary>
    public static CharacterProgressionConfig Default => Alive(s_default) ? s_default : s_default = Create<CharacterProgressionConfig>();

    public override string Key => FILENAME;

    public int FirstPrizeTreatCount => m_FirstPrizeTreatCount;

    /// <summary>By how much each prize costs more than the one before.</summary>
    public int IncrementalPrizeTreatCount => m_IncrementalPrizeTreatCount;

    public int MaxPrizeTreatCount => m_MaxPrizeTreatCount;

    /// <summary>What each prize costs when there is no item left.</summary>
    public int SuperTreatPrizeCount => m_SuperTreatCount;

    public bool UnlockAllProgression => m_UnlockAllProgression;

    public static bool IsIndexUnlocked(int unlockStatus, int itemIndex) => itemIndex < unlockStatus;

    public int GetPrizeRequirement(int prizeIndex)
        => (int)Math.Min(m_FirstPrizeTreatCount + (long)prizeIndex * m_IncrementalPrizeTreatCount, m_MaxPrizeTreatCount);

    protected override void LoadFromJsonFile(JsonFile file)
    {
        m_FirstPrizeTreatCount = file.GetIntValue(nameof(m_FirstPrizeTreatCount), m_FirstPrizeTreatCount);
        m_IncrementalPrizeTreatCount = file.GetIntValue(nameof(m_IncrementalPrizeTreatCount), m_IncrementalPrizeTreatCount);
        m_MaxPrizeTreatCount = file.GetIntValue(nameof(m_MaxPrizeTreatCount), m_MaxPrizeTreatCount);
        m_SuperTreatCount = file.GetIntValue(nameof(m_SuperTreatCount), m_SuperTreatCount);
        m_UnlockAllProgression = file.GetBoolValue(nameof(m_UnlockAllProgression), m_UnlockAllProgression);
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
