using System.Collections.Generic;

namespace ZARQ.Utilities;

public static class EditorUtility
{
    /// <summary>How an editor sorts what belongs to one thing.</summary>
    public static IReadOnlyList<string> SUB_FOLDERS { get; } = ["mesh", "prefab", "material", "texture", "animation", "timeline", "animator"];
}
