/*
 * Keeps a static list of callbacks and runs them when UpdateFilterStatuses is called.
 * FilterableConfiguration keeps its ReloadOverrides in the list while its asset is enabled.
 */
using System;
using Engine.Frame;

namespace Roded.Configurations.Filtering;

/// <summary>Tells all configurations that a fact has changed on which their filters depend.</summary>
public static class FilterStatusHandler
{
    private static Action s_onFiltersReloadRequired;

    public static void RegisterCallback(Action callback)
    {
        // Removed first, so that registering the same callback again doesn't make it run twice.
        DeregisterCallback(callback);
        s_onFiltersReloadRequired += callback;
    }

    public static void DeregisterCallback(Action callback) => s_onFiltersReloadRequired -= callback;

    public static void UpdateFilterStatuses() => s_onFiltersReloadRequired?.Invoke();

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => s_onFiltersReloadRequired = null;
}
