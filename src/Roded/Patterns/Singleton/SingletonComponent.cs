using Engine;
using Engine.Objects;
using Roded.Extensions;
using Roded.Patterns.Observer;

namespace Roded.Patterns.Singleton;

/// <summary>The part of a component singleton that knows nothing of its class.</summary>
public abstract class SingletonComponent : SubjectObserver
{
    protected override void OnCreated() => Initialize();

    protected abstract void Clear();

    /// <summary>Runs when the component is created; derived classes call the base first.</summary>
    protected abstract void Initialize();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Clear();
    }
}

/// <summary>
/// A component that everybody reaches through its class. If it stands in a scene, it lives as long as that; if it is made on first use, it
/// stays for the rest of the run. A newer one takes its place without destroying it.
/// </summary>
public abstract class SingletonComponent<T> : SingletonComponent where T : SingletonComponent<T>
{
    private static T s_instance;

    /// <summary>Made when there is none; null only while the game ends.</summary>
    [AliveOrNull]
    public static T Instance
    {
        get
        {
            CreateInstance();
            return IfAlive(s_instance);
        }
    }

    /// <summary>The one that is there, or null: this makes none.</summary>
    [AliveOrNull]
    public static T Existing => IfAlive(s_instance);

    /// <summary>Asks without making one.</summary>
    public static bool IsInstanceNull => !Alive(s_instance);

    public static void PrewarmInstance() => CreateInstance();

    protected override void Initialize() => s_instance = (T)this;

    protected override void Clear()
    {
        if (s_instance == this)
        {
            s_instance = null;
        }
    }

    private static void CreateInstance()
    {
        if (!IsInstanceNull)
        {
            return;
        }
        var thing = Scenes.FindObject(typeof(T).Name);
        if (!Alive(thing))
        {
            if (!App.IsRunning || App.IsQuitting)
            {
                return;
            }
            thing = new SceneObject(typeof(T).Name);
        }
        s_instance = thing.GetOrAddComponent<T>();
        thing.KeepAcrossScenes();
    }
}
