using Engine.Objects;
using Roded.Analytics.Amplitude;
using Roded.Initialization;

namespace Roded.Analytics.Initialization;

public sealed class AmplitudeSettings : ModuleSettings
{
    [Authored]
    private bool _isSearchAdAttributionEnabled = true;

    public bool IsSearchAdAttributionEnabled => _isSearchAdAttributionEnabled;
}

/// <summary>Gets the way to the analytics server ready; it opens when its configuration has come.</summary>
public sealed class AmplitudeInitializer : ModuleInitializer<AmplitudeSettings>
{
    protected override void InitializeModule()
    {
        AmplitudeWrapper.Load();
        if (Settings.IsSearchAdAttributionEnabled)
        {
            SearchAdAttributionDetailsListener.PrewarmInstance();
        }
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => AmplitudeWrapper.Initialized;
}
