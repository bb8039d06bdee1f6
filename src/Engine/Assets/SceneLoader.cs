using System;
using Engine.Objects;

namespace Engine.Assets;

/// <summary>Builds scenes from content: all objects first, in slices, then all their hooks in one frame.</summary>
internal static class SceneLoader
{
    public static Scene? Load(string name, LoadMode mode) => throw new NotImplementedException();

    public static AssetHandle<Scene> LoadAsync(string name, LoadMode mode, int priority) => throw new NotImplementedException();

    public static AssetHandle<Scene> UnloadAsync(Scene scene) => throw new NotImplementedException();
}
