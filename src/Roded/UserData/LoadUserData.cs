using Roded.Patterns.Singleton;

namespace Roded.UserData;

/// <summary>Something about the player that is read when it is first asked for.</summary>
public abstract class LoadUserData<T> : Singleton<T> where T : LoadUserData<T>, new()
{
    protected override void Initialize() => LoadData();

    protected abstract void LoadData();

    protected static string LoadString(string key) => UserDataManager.LoadString(key);
}
