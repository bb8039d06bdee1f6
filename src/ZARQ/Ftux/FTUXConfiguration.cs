using Roded.Configurations.Filtering;
using Roded.Json;

namespace ZARQ.Ftux;

/// <summary>Whether new players get their lessons, and what those who don't find instead.</summary>
public sealed class FTUXConfiguration : FilterableConfiguration
{
    public override string Key => nameof(FTUXConfiguration);

    public bool SkipFtux { get; private set; }

    /// <summary>Who skips the lessons has what they would have unlocked.</summary>
    public bool UnlockFtuxGifts { get; private set; }

    protected override void LoadFromJsonFile(JsonFile file)
        => (SkipFtux, UnlockFtuxGifts) = (file.GetBoolValue(nameof(SkipFtux), SkipFtux), file.GetBoolValue(nameof(UnlockFtuxGifts), UnlockFtuxGifts));
}
