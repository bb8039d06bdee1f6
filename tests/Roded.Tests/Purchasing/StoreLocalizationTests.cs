/*
 * Checks that the store's locale takes its currency from the product list and raises LocaleChanged
 * only when the code changes.
 */
using System;
using System.Collections.Generic;
using Roded.Purchasing.Localization;

namespace Roded.Tests.Purchasing;

public sealed class StoreLocalizationTests : RodedTest
{
    [Fact]
    public void The_currency_comes_with_the_first_product_that_has_one()
    {
        var told = new List<string>();
        StoreLocalization.LocaleChanged += Tell;
        Assert.Equal("XXX", StoreLocalization.Locale.CurrencyCode);
        // Four refreshes give two notices. The empty code is skipped and "cad" becomes CAD; the
        // second CAD is silent; the failing source and the empty list together bring one return to
        // XXX.
        foreach (Func<IEnumerable<string>> products in new Func<IEnumerable<string>>[] { () => ["", "cad", "eur"], () => ["CAD"], () => throw new InvalidOperationException("closed"), () => [] })
        {
            LocalizationInterop.ProductCurrencyCodes = products;
            StoreLocalization.Refresh();
        }
        Assert.Equal(["CAD", "XXX"], told);
        LocalizationInterop.ProductCurrencyCodes = null;
        StoreLocalization.LocaleChanged -= Tell;

        void Tell(StoreLocale locale) => told.Add(locale.CurrencyCode);
    }
}
