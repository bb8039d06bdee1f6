/*
 * Works out the address of the popup's header picture for the current language and asks for its
 * download. Init subscribes to language changes and then calls CacheHeader, which runs again
 * whenever the locale changes. HeaderRemoteURL holds the latest address and is set before the
 * download is requested.
 */
using Engine.Frame;
using Roded.Localization;
using Roded.Localization.Locales;
using Roded.RodedNetwork.Creatives;
using Roded.Services;

namespace Roded.RodedNetwork.Hub;

/// <summary>Fetches the head of the popup in the player's language.</summary>
public static class LocalizedHeaderRequest
{
    private const string DefaultLanguage = "EN";

    /// <summary>Empty while there is no server.</summary>
    public static string HeaderRemoteURL { get; private set; } = "";

    public static void Init()
    {
        if (CoreServices.TryGet<ILocalizationService>(out var localization))
        {
            // Init can run after several server responses, so the handler is removed first and
            // stays subscribed just once.
            localization.LocaleUpdated -= OnLocaleUpdated;
            localization.LocaleUpdated += OnLocaleUpdated;
        }
        CacheHeader();
    }

    public static void CacheHeader()
    {
        var folder = RodedNetworkCreativesConfiguration.HubUIAssetPath;
        var language = CoreServices.Get<ILocalizationService>()?.Locale?.Language.GetTag().ToUpperInvariant() ?? DefaultLanguage;
        // A language tag of "de" leads to MoreRodedMagic_DE.png.
        HeaderRemoteURL = folder.Length > 0 ? RodedNetworkCreativesConfiguration.AddSum($"{folder}Localization/MoreRodedBanner/MoreRodedMagic_{language}.png") : "";
        if (HeaderRemoteURL.Length > 0)
        {
            RodedNetworkHubAdService.Media?.Download(HeaderRemoteURL);
        }
    }

    private static void OnLocaleUpdated(Locale locale) => CacheHeader();

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => HeaderRemoteURL = "";
}
