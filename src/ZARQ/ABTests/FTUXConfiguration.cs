using Roded.Configurations.Filtering;
using Roded.Json;

namespace ZARQ.Ftux;

/// <summary>Settings of the tutorial: whether new players get it, and what players get who skip it.</summary>
public sealed class FTUXConfiguration : FilterableConfiguration
{
    public const string FILENAME = nameof(FTUXConfiguration);

    private bool m_SkipFtux = DEFAULTS.SKIP_FTUX;

    public override string Key => FILENAME;

    public bool SkipFtux => m_SkipFtux || !Lessons.AreGiven;

    /// <summary>Players who skip the tutorial get its prizes.</summary>
    public bool UnlockFtuxGifts { get; private set; } = DEFAULTS.UNLOCK_FTUX_GIFTS;

    /// <summary>The shorter lessons of each kind.</summary>
    public bool EnableSimpleFTUX { get; private set; } = DEFAULTS.ENABLE_SIMPLE_FTUX;

    /// <summary>Players who know the home town get the lesson about the valley of the dinosaurs.</summary>
    public bool EnableSaurValeFTUX { get; private set; } = DEFAULTS.ENABLE_SAUR_VALE_FTUX;

    protected override void LoadFromJsonFile(JsonFile file)
    {
        m_SkipFtux = file.GetBoolValue(nameof(SkipFtux), m_SkipFtux);
        UnlockFtuxGifts = file.GetBoolValue(nameof(UnlockFtuxGifts), UnlockFtuxGifts);
        EnableSimpleFTUX = file.GetBoolValue(nameof(EnableSimpleFTUX), EnableSimpleFTUX);
        EnableSaurValeFTUX = file.GetBoolValue(nameof(EnableSaurValeFTUX), EnableSaurValeFTUX);
    }

    public static class DEFAULTS
    {
        public const bool SKIP_FTUX = false;
        public const bool UNLOCK_FTUX_GIFTS = true;
        public const bool ENABLE_SIMPLE_FTUX = true;
        public const bool ENABLE_SAUR_VALE_FTUX = false;
    }
}
