using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Roded.RodedNetwork.Creatives;
using Roded.Services;

namespace Roded.RodedNetwork.Extensions;

/// <summary>Finds where the network's pictures and films lie.</summary>
public static class UriExtensions
{
    /// <summary>Empty without a name, while there is no server, and for a file that nobody vouches for.</summary>
    public static string BuildAssetUri(this string assetName)
        => string.IsNullOrEmpty(assetName) || !CoreServices.TryGet<IRodedNetworkService>(out _) ? ""
            : RodedNetworkCreativesConfiguration.AddSum(string.Format(CultureInfo.InvariantCulture, RodedNetworkService.Uri, assetName));

    /// <summary>The addresses of the icons of some apps, and of their frames.</summary>
    /// <param name="frames">The names of the frames; some may be empty.</param>
    public static List<string> BuildIconUris(IEnumerable<string> apps, params IEnumerable<string> frames)
    {
        ArgumentNullException.ThrowIfNull(apps);
        var addresses = new List<string>();
        foreach (var app in apps)
        {
            RodedNetworkCreativesConfiguration.GetAppMetadata(app)?.IconURIInfo.BuildAssetUri(addresses);
        }
        if (addresses.Count > 0)
        {
            addresses.AddRange(frames.Select(BuildAssetUri).Where(static address => address.Length > 0));
        }
        return addresses;
    }

    /// <summary>Adds where each of them lies.</summary>
    public static void BuildAssetUri(this ConfigURIs creatives, ICollection<string> addresses)
    {
        ArgumentNullException.ThrowIfNull(addresses);
        foreach (var address in (creatives?.Creatives ?? []).Select(static creative => creative.URI.BuildAssetUri()).Where(static address => address.Length > 0))
        {
            addresses.Add(address);
        }
    }
}
