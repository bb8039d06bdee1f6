using System;

namespace Roded.RodedNetwork.Hub;

/// <summary>The app with which a list begins the next time.</summary>
public static class RodedNetworkHubCycle
{
    public enum eType
    {
        /// <summary>Always with the first.</summary>
        NoCycle = 0,

        /// <summary>The next one, until the game ends.</summary>
        SessionCycle = 1,

        /// <summary>The next one, also after a new start of the game.</summary>
        ResumeCycle = 2,
    }

    public static eType CycleType(string name) => Enum.TryParse<eType>(name, ignoreCase: true, out var type) && Enum.IsDefined(type) ? type : eType.NoCycle;
}
