using System.Collections;

namespace Roded.Configurations;

/// <summary>One address for each store.</summary>
public sealed class PlatformSpecificUrl(Hashtable map = null) : UrlMap(map)
{
    public override string GetKey() => "GOOGLEPLAY";
}
