using Roded.Patterns.Singleton;

namespace Roded.UserData;

/// <summary>Data about the player that are read when they are first needed.</summary>
public abstract class LoadUserData<T> : Singleton<T> where T : LoadUserData<T>, new()
{
    protected override void Initialize() => LoadData();

    protected abstract void LoadData();

    protected static string LoadString(string key) => UserDataManager.LoadString(key);
}
