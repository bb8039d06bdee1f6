using System;
using System.Collections.Generic;

namespace Roded.RodedNetwork.Apps;

/// <summary>What the maker's games are called on a device, and their codes.</summary>
public static class RodedStudiosAndroidPackageIds
{
    public const string Authenticator = "com.roded.authenticator";

    /// <summary>Whoever publishes more games adds them here.</summary>
    public static IReadOnlyDictionary<string, string> DEFAULT_PACKAGE_MAPPING { get; } = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase)
    {
        [Authenticator] = "Authenticator",
    };
}
