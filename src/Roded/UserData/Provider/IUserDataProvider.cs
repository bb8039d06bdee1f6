namespace Roded.UserData.Provider;

/// <summary>Where texts about the player are kept.</summary>
public interface IUserDataProvider
{
    void SaveString(string key, string value);

    /// <summary>Empty when there is none.</summary>
    string LoadString(string key);

    void Remove(string key);
}
