using System.Collections.Generic;
using System.Linq;
using ZARQ.Worlds;

namespace ZARQ.Store;

/// <summary>Which places of the bikers' world come in a pack of their own.</summary>
public static class DLCConstants
{
    public static readonly Location[] DLC_LOCATIONS = [Location.Brumbo_SummerPark, Location.Brumbo_Hub, Location.Brumbo_Canyon, Location.Brumbo_Stadium, Location.Brumbo_Mountain];

    public static readonly Dictionary<Location, List<string>> DLC_LOCATION_BUNDLES = DLC_LOCATIONS.ToDictionary(static location => location, static _ => new List<string> { "MOTO" });
}
