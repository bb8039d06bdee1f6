/*
 * Chooses the address by the ID of the current locale, looked up at each call, or by an empty key
 * without one.
 */
using System.Collections;
using Roded.Configurations;
using Roded.Services;

namespace Roded.Localization.Configurations;

/// <summary>One address for each locale.</summary>
public sealed class LocalizedUrl(Hashtable map = null) : UrlMap(map)
{
    public override string GetKey() => CoreServices.Get<ILocalizationService>()?.Locale?.ID ?? "";
}
