using System.Collections.Generic;
using Roded.CrashReports;

namespace Roded.Flow;

/// <summary>Tells crash reports where in the game it happened, and how the player came there.</summary>
public sealed class RodedFlowDynamicAttributeProvider : IRodedDynamicAttributeProvider
{
    private const string Unavailable = "Unavailable";

    public Dictionary<string, string> GetAttributes() => FlowManager.IsInstanceNull
        ? []
        : new()
        {
            ["roded.flow.active_scene"] = FlowManager.Instance.CurrentView?.Key ?? Unavailable,
            ["roded.flow.previous_active_scene"] = FlowManager.Instance.LastActiveViewKey,
            ["roded.flow.previous_action"] = FlowManager.Instance.LastUsedActionKey,
        };
}
