using Roded.Configurations.Filtering;
using Roded.Json;

namespace ZARQ.Progression;

/// <summary>How many treats each prize costs.</summary>
public sealed class CharacterProgressionConfig : FilterableConfiguration
{
    public const string FILENAME = "CharacterProgression";
    public const string CHARACTER_UNLOCKS_SAVE_KEY_FORMAT = "{0}Unlocks";
    public const int MAX_ITEMS_PER_CHARACTER = 10;

    public override string Key => FILENAME;

    public int FirstPrizeTreatCount { get; private set; } = DEFAULTS.FIRST_PRIZE_TREAT_COUNT;

    public int IncrementalPrizeTreatCount { get; private set; } = DEFAULTS.INCREMENTAL_PRIZE_TREAT_COUNT;

    public int MaxPrizeTreatCount { get; private set; } = DEFAULTS.MAX_PRIZE_TREAT_COUNT;

    /// <summary>What each prize costs when there is no item left.</summary>
    public int SuperTreatPrizeCount { get; private set; } = DEFAULTS.SUPER_TREAT_PRIZE_COUNT;

    public bool UnlockAllProgression { get; private set; } = DEFAULTS.UNLOCK_ALL_PROGRESSION;

    public static bool IsIndexUnlocked(int unlockStatus, int itemIndex) => itemIndex < unlockStatus;

    public int GetPrizeRequirement(int prizeIndex) => 0;

    protected override void LoadFromJsonFile(JsonFile file)
    {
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
