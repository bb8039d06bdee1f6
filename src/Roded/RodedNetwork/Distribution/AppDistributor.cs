/*
 * Gives the stores their common ground: a subclass supplies OpenProductPage, while preloading does
 * nothing and a preloaded page opens like any other unless overridden. The handlers of
 * StoreViewOpened are static, so a listener added through one distributor hears what is raised for
 * any other that keeps this event. Forget drops them before the first scene.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using Engine.Device;
using Engine.Frame;
using Engine.Objects;
using Roded.Debugging;

namespace Roded.RodedNetwork.Distribution;

public abstract class AppDistributor : IAppDistributor
{
    // One store at a time can lie over the game.
    private static Action<bool> s_storeViewOpened;

    public virtual event Action<bool> StoreViewOpened { add => s_storeViewOpened += value; remove => s_storeViewOpened -= value; }

    public virtual bool StoreViewActive => false;

    public abstract void OpenProductPage(string appIdentifier, Dictionary<string, object> parameters);

    public virtual void OpenPreloadedProductPage(string appIdentifier, Dictionary<string, object> parameters) => OpenProductPage(appIdentifier, parameters);

    public virtual void PreloadProductPage(string appIdentifier, Dictionary<string, object> parameters)
    {
    }

    /// <summary>
    /// Static, so that code without a distributor at hand, such as the card of DesktopStores, can
    /// tell the listeners.
    /// </summary>
    internal static void InvokeStoreViewOpened(bool isOpen) => Guard.Raise(s_storeViewOpened, isOpen);

    /// <summary>Opens only encrypted pages, whatever the catalogue names.</summary>
    public static void OpenUrl(string url)
    {
        if (Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme == Uri.UriSchemeHttps)
        {
            Links.Open(url);
        }
        else
        {
            Devorni.LogWarning(nameof(AppDistributor), "This is no address that may be opened: " + url);
        }
    }

    /// <summary>As it stands in an address; a missing one is empty.</summary>
    protected static string Query(Dictionary<string, object> parameters, string key)
        => Uri.EscapeDataString(Convert.ToString(parameters.GetValueOrDefault(key), CultureInfo.InvariantCulture) ?? "");

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => s_storeViewOpened = null;
}
