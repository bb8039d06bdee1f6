using System;
using System.Collections.Generic;

namespace Roded.RodedNetwork.Apps;

/// <summary>The names of the maker's games on a device, and their codes.</summary>
public static class RodedStudiosAndroidPackageIds
{
    public const string Authenticator = "com.roded.authenticator";

    /// <summary>To be extended when more games are published.</summary>
    public static IReadOnlyDictionary<string, string> DEFAULT_PACKAGE_MAPPING { get; } = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase)
    {
        [Authenticator] = "Authenticator",
    };
}
