namespace Roded.Configurations;

/// <summary>Adds something to every question to the configuration server.</summary>
public interface IParameterProvider
{
    string Key { get; }

    /// <summary>The value as it stands in an address; null to leave it out.</summary>
    string Value { get; }
}
