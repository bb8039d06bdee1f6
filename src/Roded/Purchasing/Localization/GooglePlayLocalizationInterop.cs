using Roded.Platforms.Plugins;

namespace Roded.Purchasing.Localization;

public sealed class GooglePlayLocalizationInterop : LocalizationInterop
{
    private const string Extensions = "com.roded.purchasing.PurchasingExtensions";

    public override void Initialize()
    {
    }

    public override string GetCountryCode() => Plugin.CallStatic<string>(Extensions, "GetCountryCode");
}
