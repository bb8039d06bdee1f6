using System.Reflection;
using Engine.Assets;
using Engine.Frame;
using Engine.Objects;
using Roded.Attributes;

namespace Roded.Patterns.Singleton;

/// <summary>A settings asset of which there is one.</summary>
public abstract class ScriptableSingleton : DataAsset
{
    /// <summary>Another game in the same process may have other content.</summary>
    private protected static int Run { get; private set; }

    [StartHook(StartMoment.BeforeFirstScene, Order = -200)]
    private static void CountRun() => Run++;
}

/// <summary>Loaded on first use from the resource that the class names with a <see cref="ResourcePathAttribute"/>.</summary>
public abstract class ScriptableSingleton<T> : ScriptableSingleton where T : ScriptableSingleton<T>
{
    private static T s_instance;
    private static int s_run;

    /// <summary>Null when there is no such resource.</summary>
    [AliveOrNull]
    public static T Instance => GetInstance();

    public static bool IsInstanceNull => !Alive(s_instance);

    protected override void OnAssetDestroyed()
    {
        if (s_instance == this)
        {
            s_instance = null;
        }
    }

    [AliveOrNull]
    private static T GetInstance()
    {
        if (!Alive(s_instance) || s_run != Run)
        {
            s_run = Run;
            s_instance = GetResourcePath() is { } path ? Resources.Load<T>(path) : null;
        }
        return s_instance;
    }

    private static string GetResourcePath() => typeof(T).GetCustomAttribute<ResourcePathAttribute>(inherit: true)?.Path;
}
