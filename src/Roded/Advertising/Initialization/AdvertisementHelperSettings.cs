using Engine.Objects;
using Roded.Initialization;

namespace Roded.Advertising.Initialization;

public sealed class AdvertisementHelperSettings : ModuleSettings
{
    /// <summary>With this, whoever publishes the game signs the lists of what his services may show. Without it none of them is vouched for.</summary>
    [Authored]
    private string _masterKeySalt = "";

    /// <summary>Empty where there is none.</summary>
    public static string SaltOf(string moduleKey)
        => FrameworkSettings.Find<AdvertisementHelperSettings>()._masterKeySalt is { Length: > 0 } salt ? $"{salt}.{moduleKey}" : "";
}
