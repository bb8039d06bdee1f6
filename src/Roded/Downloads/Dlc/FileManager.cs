using Engine.Objects;
using Roded.Debugging;

namespace Roded.Downloads.Dlc;

/// <summary>Finds the path for a name in two steps, so that related files can move together.</summary>
public static class FileManager
{
    private static PathsConfiguration s_dlcPaths;
    private static StructureConfiguration s_dlcStructure;

    public static void Load()
    {
        s_dlcPaths = DataAsset.Create<PathsConfiguration>();
        s_dlcPaths.Load();
        s_dlcStructure = DataAsset.Create<StructureConfiguration>();
        s_dlcStructure.Load();
    }

    /// <summary>Empty, and a line in the log, for a name that leads nowhere.</summary>
    public static string GetPath(string key)
    {
        if (!s_dlcStructure.ContainsKey(key))
        {
            Devorni.LogWarning(nameof(FileManager), $"Key {key} not found in DLC Structure!");
        }
        var pathKey = s_dlcStructure[key];
        if (pathKey.Length > 0 && !s_dlcPaths.ContainsKey(pathKey))
        {
            Devorni.LogWarning(nameof(FileManager), $"Path Key {pathKey} not found in DLC Paths!");
        }
        return s_dlcPaths[pathKey];
    }
}
