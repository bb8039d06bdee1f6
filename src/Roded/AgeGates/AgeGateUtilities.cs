using Roded.Localization;
using Roded.Services;

namespace Roded.AgeGates;

public static class AgeGateUtilities
{
    /// <summary>The text of a key, however that is written.</summary>
    public static string GetLocalizedText(string key, string defaultValue)
        => CoreServices.TryGet<ILocalizationService>(out var service) ? service.GetText(key?.ToUpperInvariant(), defaultValue) : defaultValue;
}
