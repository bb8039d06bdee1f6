using System.Collections.Generic;
using Roded.CrashReports;

namespace Roded.Flow;

/// <summary>Tells crash reports where in the game it happened, and how the player came there.</summary>
public sealed class RodedFlowDynamicAttributeProvider : IRodedDynamicAttributeProvider
{
    private const string Unavailable = "Unavailable";

    public Dictionary<string, string> GetAttributes() => FlowManager.Existing is { } flow
        ? new()
        {
            ["roded.flow.active_scene"] = flow.CurrentView?.Key ?? Unavailable,
            ["roded.flow.previous_active_scene"] = flow.LastActiveViewKey,
            ["roded.flow.previous_action"] = flow.LastUsedActionKey,
        }
        : [];
}
