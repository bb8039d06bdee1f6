using System;
using System.Collections.Generic;
using Engine;
using Engine.Assets;
using Engine.Frame;
using Engine.Objects;

namespace Roded.Utilities;

/// <summary>Assets for those who can't wait. What was loaded is shared by all who use it, and the engine frees it when nobody does; copies stay until somebody lets go of their key.</summary>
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

    /// <summary>A copy of a template; null when there is none.</summary>
    /// <param name="inWorldSpace">It stays where the template says, wherever its parent is.</param>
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

    /// <summary>Its copies go.</summary>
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
