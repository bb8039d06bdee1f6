using Roded.Configurations;

namespace Roded.Analytics.Configurations;

/// <summary>Lets configurations tell where their content came from.</summary>
public sealed class ConfigurationsUserProperties : IUserProperties
{
    public void SetUserProperty(string name, string value) => RodedTelemetry.SetUserProperty(name, value);
}
