using System;
using System.Collections.Generic;
using Engine;
using Engine.Assets;
using Engine.Frame;
using Engine.Objects;

namespace Roded.Utilities;

/// <summary>Loads assets without waiting for the next frame. Loaded assets are shared, and freed when nobody uses them any more; copies stay until their key is released.</summary>
public static class SyncAddressables
{
    private static readonly Dictionary<string, List<SceneObject>> s_copies = [];

    /// <summary>There is content to load.</summary>
    public static bool Ready => App.IsRunning;

    /// <summary>Null when there is no such asset.</summary>
    [AliveOrNull]
    public static T LoadAsset<T>(string key) where T : class
    {
        ArgumentNullException.ThrowIfNull(key);
        return Ready ? Loading.Load<T>(key) : throw new InvalidOperationException("SyncAddressables is not yet initialized.");
    }

    /// <summary>Makes a copy of a template; null if there is none.</summary>
    /// <param name="inWorldSpace">Whether the copy keeps the template's place in the world instead of the one below its parent.</param>
    [AliveOrNull]
    public static SceneObject Instantiate(string key, Transform parent = null, bool inWorldSpace = false)
    {
        if (IfAlive(LoadAsset<SceneObject>(key)) is not { } template)
        {
            return null;
        }
        var copy = Life.Instantiate(template, inWorldSpace ? null : parent);
        if (inWorldSpace)
        {
            copy.Transform.SetParent(parent, keepWorldPose: true);
        }
        if (!s_copies.TryGetValue(key, out var copies))
        {
            s_copies[key] = copies = [];
        }
        copies.Add(copy);
        return copy;
    }

    /// <summary>Destroys all copies of this key.</summary>
    public static void Release(string key)
    {
        ArgumentNullException.ThrowIfNull(key);
        if (s_copies.Remove(key, out var copies))
        {
            copies.ForEach(static copy => Life.Destroy(copy));
        }
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => s_copies.Clear();
}
