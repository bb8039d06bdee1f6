using System.Collections.Generic;
using Engine.Objects;

namespace Engine.Assets;

/// <summary>
/// Built-in content by its path below the content folder, without the ending: "Configs/Pups". Each path gives the same
/// object every time, and null when there is nothing; paths that lead out of the folder give nothing.
/// </summary>
public static class Resources
{
    [AliveOrNull]
    public static T? Load<T>(string path) where T : class => null;

    /// <summary>All resources of a type directly in a folder and below it, in order of their paths.</summary>
    public static IReadOnlyList<T> LoadAll<T>(string folder) where T : class => [];

    /// <summary>Frees textures, meshes and sounds that nobody refers to any more; done in a later frame.</summary>
    public static AssetHandle<object> ReleaseUnused() => throw new System.NotImplementedException();
}
