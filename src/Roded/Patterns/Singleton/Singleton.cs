namespace Roded.Patterns.Singleton;

/// <summary>A plain object that everybody reaches through its class; made on first use.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    private static T s_instance;

    public static T Instance
    {
        get
        {
            CreateInstance();
            return s_instance;
        }
    }

    /// <summary>The one that is there, or null: this makes none.</summary>
    public static T Existing => s_instance;

    /// <summary>Asks without making one.</summary>
    public static bool IsInstanceNull => s_instance is null;

    public static void PrewarmInstance() => CreateInstance();

    /// <summary>Forgets the registered object, whichever this is called on; the next use makes a new one.</summary>
    public virtual void Clear() => s_instance = null;

    protected virtual void Initialize()
    {
    }

    private static void CreateInstance()
    {
        if (s_instance is null)
        {
            s_instance = new T();
            s_instance.Initialize();
        }
    }
}
