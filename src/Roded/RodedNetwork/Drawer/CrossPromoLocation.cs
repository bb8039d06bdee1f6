using System.Collections;
using Roded.Extensions;

namespace Roded.RodedNetwork.Drawer;

/// <summary>The unit in which the drawer's frequency is counted.</summary>
public enum FrequencyType
{
    LAUNCHES = 0,
    GAME_LOOPS = 1,
}

/// <summary>How the drawer behaves at one place.</summary>
public sealed class CrossPromoLocation
{
    public bool Enabled { get; private init; } = true;

    /// <summary>Before this launch the place is passed by.</summary>
    public int SkipUntilSessionCount { get; private init; }

    public FrequencyType FrequencyCountType { get; private init; }

    /// <summary>Before this count only its button is there.</summary>
    public int TrayClosedUntilCount { get; private init; }

    /// <summary>Before this count nothing is there.</summary>
    public int TrayHiddenUntilCount { get; private init; } = 2;

    /// <summary>From then on it is open at every so many counts; 0 for never.</summary>
    public int TrayOpenFrequency { get; private init; } = 1;

    /// <summary>How often it opens in one run of the game; 0 for no limit.</summary>
    public int MaxCountOpen { get; private init; }

    /// <inheritdoc cref="MaxCountOpen"/>
    public int MaxCountAvailable { get; private init; }

    /// <summary>The player may close it.</summary>
    public bool AllowTrayToClose { get; private init; }

    public CrossPromoUI.eScreenPosition TrayOrientation { get; private init; }

    /// <summary>How often it began open in this launch.</summary>
    public int CurrentCountTrayStartedOpen { get; set; }

    /// <summary>How often it was there in this launch.</summary>
    public int CurrentCountTrayWasAvailable { get; set; }

    public bool TrayIsAvailable => MaxCountAvailable == 0 || CurrentCountTrayWasAvailable < MaxCountAvailable;

    public bool TrayCanStartOpen => MaxCountOpen == 0 || CurrentCountTrayStartedOpen < MaxCountOpen;

    /// <param name="before">The same place in the last document, or null.</param>
    public static CrossPromoLocation FromHashtable(Hashtable values, CrossPromoLocation before) => new()
    {
        Enabled = values.GetValue("Enabled", true),
        SkipUntilSessionCount = values.GetValue("SkipUntilSessionCount", 0),
        FrequencyCountType = values.GetValue("FrequencyCountType", FrequencyType.LAUNCHES),
        TrayClosedUntilCount = values.GetValue("TrayClosedUntilCount", 0),
        TrayHiddenUntilCount = values.GetValue("TrayHiddenUntilCount", 2),
        TrayOpenFrequency = values.GetValue("TrayOpenFrequency", 1),
        MaxCountOpen = values.GetValue("MaxCountTrayOpenPerSession", 0),
        MaxCountAvailable = values.GetValue("MaxCountTrayAvailablePerSession", 0),
        AllowTrayToClose = values.GetValue("AllowTrayToClose", false),
        TrayOrientation = values.GetValue("TrayOrientation", CrossPromoUI.eScreenPosition.BOTTOM),
        CurrentCountTrayStartedOpen = before?.CurrentCountTrayStartedOpen ?? 0,
        CurrentCountTrayWasAvailable = before?.CurrentCountTrayWasAvailable ?? 0,
    };
}
