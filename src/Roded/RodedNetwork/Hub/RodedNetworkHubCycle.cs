using System;

namespace Roded.RodedNetwork.Hub;

/// <summary>With which app a list begins the next time.</summary>
public static class RodedNetworkHubCycle
{
    public enum eType
    {
        /// <summary>Always with the first.</summary>
        NoCycle = 0,

        /// <summary>With the next, until the game ends.</summary>
        SessionCycle = 1,

        /// <summary>With the next, also in the next game.</summary>
        ResumeCycle = 2,
    }

    public static eType CycleType(string name) => Enum.TryParse<eType>(name, ignoreCase: true, out var type) && Enum.IsDefined(type) ? type : eType.NoCycle;
}
