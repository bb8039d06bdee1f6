using System;
using System.Collections.Generic;
using System.Linq;
using Roded.Debugging;

namespace Roded.Purchasing.Localization;

/// <summary>Tells the player's currency by the products of the store; how to ask for the country differs from store to store.</summary>
public abstract class LocalizationInterop : ILocalizationInterop
{
    /// <summary>The currencies of the store's products, in its order. A store's adapter says them.</summary>
    public static Func<IEnumerable<string>> ProductCurrencyCodes { get; set; }

    public abstract void Initialize();

    public abstract string GetCountryCode();

    public virtual string GetCurrencyCode()
    {
        try
        {
            return ProductCurrencyCodes?.Invoke().FirstOrDefault(static code => !string.IsNullOrEmpty(code)) ?? StoreLocalization.UnknownCurrencyCode;
        }
        catch (Exception exception)
        {
            Devorni.LogException(exception);
            return StoreLocalization.UnknownCurrencyCode;
        }
    }
}
