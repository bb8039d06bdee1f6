using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Engine.Assets;

/// <summary>Loads in the background and hands over in slices, so that no frame waits for a file.</summary>
public static class Loading
{
    private static List<Action> s_nextFrame = [];

    /// <summary>Loads by key or resource path. The file is read and decoded on other threads.</summary>
    public static AssetHandle<T> LoadAsync<T>(string key) where T : class => throw new NotImplementedException();

    /// <summary>Loads a template and makes a copy of it under a parent.</summary>
    public static AssetHandle<SceneObject> InstantiateAsync(string key, Transform? parent = null) => throw new NotImplementedException();

    /// <summary>The same at once, for the few who can't wait; null when there is no such asset.</summary>
    [AliveOrNull]
    public static T? Load<T>(string key) where T : class => throw new NotImplementedException();

    internal static void NextFrame(Action action) => s_nextFrame.Add(action);

    internal static void Update()
    {
        if (s_nextFrame.Count > 0)
        {
            var due = s_nextFrame;
            s_nextFrame = [];
            foreach (var action in due)
            {
                Guard.Run(action);
            }
        }
    }
}
