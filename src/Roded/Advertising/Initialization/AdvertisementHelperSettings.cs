using Engine.Objects;
using Roded.Initialization;

namespace Roded.Advertising.Initialization;

public sealed class AdvertisementHelperSettings : ModuleSettings
{
    /// <summary>The text with which the publisher signs the lists of what services may show. Without it no list is valid.</summary>
    [Authored]
    private string _masterKeySalt = "";

    /// <summary>Empty where there is none.</summary>
    public static string SaltOf(string moduleKey)
        => FrameworkSettings.Find<AdvertisementHelperSettings>()._masterKeySalt is { Length: > 0 } salt ? $"{salt}.{moduleKey}" : "";
}
