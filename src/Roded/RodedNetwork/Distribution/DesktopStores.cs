using System;
using System.Linq;
using Engine.Device;
using Engine.Drawing;
using Engine.Objects;
using Roded.Debugging;
using Roded.Extensions;
using Roded.Initialization;
using Roded.Platforms.Plugins;
using Roded.RodedNetwork.Creatives;
using Roded.RodedNetwork.Extensions;
using Roded.Services;
using Roded.UI;

namespace Roded.RodedNetwork.Distribution;

/// <summary>A desktop has no store. A card over the game stands in for it, which leads on to the store's page in the browser.</summary>
[PluginClass(RodedNetworkNativeUtilities.JavaClassName)]
internal static class DesktopStores
{
    public static void OpenGoogleStoreWithURL(string url) => ShowCard(new Uri(url));

    /// <summary>Its addresses are for its own program, which desktops don't have.</summary>
    public static void OpenAmazonStoreWithURL(string url) => Devorni.LogWarning(nameof(DesktopStores), "Nothing here opens " + url);

    public static string GetDeviceArchitecture() => DeviceFacts.Model;

    public static float GetDeviceVolume() => 0;

    /// <summary>Null: which programs a desktop has is no business of a game.</summary>
    public static string[] GetInstalledPackages() => null;

    private static void ShowCard(Uri page)
    {
        var card = InitializerUtility.CreateResourceInstance<NativeDialogWindow>("Initialization/NativeDialog");
        if (!Alive(card))
        {
            AppDistributor.OpenUrl(page.AbsoluteUri);
            return;
        }
        var app = RodedNetworkCreativesConfiguration.AppNames.FirstOrDefault(app => !string.IsNullOrEmpty(app.StoreKey) && page.Query.StartsWith($"?id={Uri.EscapeDataString(app.StoreKey)}&", StringComparison.Ordinal));
        Texture icon = null;
        if (CoreServices.Get<ICrossPromotionService>()?.MediaProvider is { } media && app?.IconURI.BuildAssetUri() is { Length: > 0 } address && media.IsAssetAvailable(address))
        {
            icon = media.GetTextureForUri(address);
            card.Sign = icon.ToSprite();
        }
        AppDistributor.InvokeStoreViewOpened(true);
        card.Closed += () =>
        {
            Life.Destroy(icon);
            AppDistributor.InvokeStoreViewOpened(false);
        };
        // Developers see how the way here is told.
        var message = Debugging.BuildInfo.IsDevelopmentBuild ? $"{page.Host}\n{page.Query}" : page.Host;
        card.Show(app?.EndCardText ?? page.Host, message, [ZUIText.GetLocalizedText("CANCEL_BUTTON_MSG", "No"), ZUIText.GetLocalizedText("STORE_OPEN", "To the store")], isCancellable: true, button =>
        {
            Life.Destroy(card.SceneObject);
            if (button > 0)
            {
                AppDistributor.OpenUrl(page.AbsoluteUri);
            }
        });
    }
}
