using System.Collections.Generic;

namespace ZARQ.Utilities;

public static class EditorUtility
{
    /// <summary>The folders in which an editor sorts the files of an object.</summary>
    public static IReadOnlyList<string> SUB_FOLDERS { get; } = ["mesh", "prefab", "material", "texture", "animation", "timeline", "animator"];
}
