/*
 * Gets the country from the plug-in, and the currency from the inherited product lookup.
 */
namespace Roded.Purchasing.Localization;

public sealed class GooglePlayLocalizationInterop : AndroidLocalizationInterop
{
    public override string GetCountryCode() => Ask<string>("GetCountryCode");
}
