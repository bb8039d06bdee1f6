/*
 * Gives the name of the current language as an attribute, or nothing while there is no service or
 * no locale.
 */
using System.Collections.Generic;
using Roded.CrashReports;
using Roded.Services;

namespace Roded.Localization;

public sealed class RodedLocalizationDynamicAttributeProvider : IRodedDynamicAttributeProvider
{
    public Dictionary<string, string> GetAttributes() => CoreServices.Get<ILocalizationService>()?.Locale is { } locale
        ? new() { ["roded.localization.app_language"] = locale.Language.Name }
        : [];
}
