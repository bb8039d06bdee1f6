using System.Collections.Generic;
using Roded.Flow;
using Keys = ZARQ.Flow.FlowConstants.FlowParameters;

namespace ZARQ.Flow;

/// <summary>What the town is handed by the screen that gives it the focus back.</summary>
public sealed class TownParameters(Dictionary<string, object> table) : ViewParameters(table)
{
    public bool IsGoingToSettings => Has(Keys.GOING_TO_SETTINGS);

    public bool IsDebugTeleport => Has(Keys.DebugTeleport);
}
