using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Assets;
using Engine.Frame;
using Engine.Objects;

namespace Roded.Utilities;

/// <summary>Assets that somebody needs at once and can't wait for. Each is kept under its key until somebody lets go of it.</summary>
public static class SyncAddressables
{
    private static readonly Dictionary<string, List<Held>> s_held = [];

    private sealed record Held(EngineObject Thing, bool IsCopy);

    /// <summary>There is content to load.</summary>
    public static bool Ready => App.IsRunning;

    /// <summary>Null when there is no such asset.</summary>
    [AliveOrNull]
    public static T LoadAsset<T>(string key) where T : EngineObject
    {
        var held = HeldUnder(key);
        return held.Find(static one => !one.IsCopy && one.Thing is T && Alive(one.Thing)) is { } known ? (T)known.Thing : Keep(held, Loading.Load<T>(key), isCopy: false);
    }

    /// <summary>A copy of a template; null when there is none.</summary>
    /// <param name="inWorldSpace">It stays where the template says, wherever its parent is.</param>
    [AliveOrNull]
    public static SceneObject Instantiate(string key, Transform parent = null, bool inWorldSpace = false)
    {
        var held = HeldUnder(key);
        if (IfAlive(Loading.Load<SceneObject>(key)) is not { } template)
        {
            return null;
        }
        var copy = Life.Instantiate(template, inWorldSpace ? null : parent);
        if (inWorldSpace)
        {
            copy.Transform.SetParent(parent, keepWorldPose: true);
        }
        return Keep(held, copy, isCopy: true);
    }

    /// <summary>Copies go with it; what was only loaded stays for as long as others use it.</summary>
    public static void Release(string key)
    {
        ArgumentNullException.ThrowIfNull(key);
        if (s_held.Remove(key, out var held))
        {
            held.Where(static one => one.IsCopy).ToList().ForEach(static copy => Life.Destroy(copy.Thing));
        }
    }

    private static List<Held> HeldUnder(string key)
    {
        ArgumentNullException.ThrowIfNull(key);
        if (!Ready)
        {
            throw new InvalidOperationException("SyncAddressables is not yet initialized.");
        }
        return s_held.TryGetValue(key, out var held) ? held : s_held[key] = [];
    }

    private static T Keep<T>(List<Held> held, T asset, bool isCopy) where T : EngineObject
    {
        if (Alive(asset))
        {
            held.Add(new Held(asset, isCopy));
        }
        return asset;
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => s_held.Clear();
}
