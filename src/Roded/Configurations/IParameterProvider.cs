namespace Roded.Configurations;

/// <summary>Adds something to every question to the configuration server.</summary>
public interface IParameterProvider
{
    string Key { get; }

    /// <summary>As it stands in an address; null for nothing.</summary>
    string Value { get; }
}
