using Roded.UserData.Provider;
using Roded.UserData.Provider.Android;

namespace Roded.UserData;

/// <summary>Keeps texts about the player where the system's backup finds them.</summary>
public static class UserDataManager
{
    private static readonly IUserDataProvider _userDataProvider = new AndroidUserDataProvider();

    public static void SaveString(string key, string value) => _userDataProvider.SaveString(key, value);

    /// <summary>Empty when there is none.</summary>
    public static string LoadString(string key) => _userDataProvider.LoadString(key);

    public static void Remove(string key) => _userDataProvider.Remove(key);
}
