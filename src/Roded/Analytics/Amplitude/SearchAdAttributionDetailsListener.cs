using Roded.Configurations;
using Roded.Patterns.Singleton;

namespace Roded.Analytics.Amplitude;

/// <summary>Passes on what a store may know about the advertisement that led here. No store tells this one anything.</summary>
public sealed class SearchAdAttributionDetailsListener : SingletonComponent<SearchAdAttributionDetailsListener>
{
    private AmplitudeConfiguration _configuration;

    public void AttributionTokenReceived(string token) => RodedTelemetry.AttributionTokenReceived(token);

    protected override void Initialize()
    {
        base.Initialize();
        _configuration = AmplitudeWrapper.Configuration;
        _configuration.ServerResponseReceived += OnServerResponseReceived;
    }

    protected override void Clear()
    {
        base.Clear();
        if (Alive(_configuration))
        {
            _configuration.ServerResponseReceived -= OnServerResponseReceived;
        }
    }

    private void OnServerResponseReceived(DynamicConfiguration configuration)
    {
    }
}
