namespace Roded.Configurations;

/// <summary>Where telemetry keeps facts about a player's game.</summary>
public interface IUserProperties
{
    void SetUserProperty(string name, string value);
}
