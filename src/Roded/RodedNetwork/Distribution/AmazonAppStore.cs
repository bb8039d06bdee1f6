/*
 * Opens a game's page in Amazon's store app through an amzn address, with the identifier escaped;
 * the parameters are not used.
 */
using System;
using System.Collections.Generic;

namespace Roded.RodedNetwork.Distribution;

public sealed class AmazonAppStore : AppDistributor
{
    public override void OpenProductPage(string appIdentifier, Dictionary<string, object> parameters)
    {
        ArgumentNullException.ThrowIfNull(appIdentifier);
        RodedNetworkNativeUtilities.OpenAmazonStore($"amzn://apps/android?p={Uri.EscapeDataString(appIdentifier)}");
    }
}
