using System.Collections.Generic;

namespace Roded.Gameplay.Tracks;

/// <summary>Which control points and normals of a path an editor tool shows. All are shown unless they have been hidden.</summary>
public sealed class TrackPathEditorProperties
{
    /// <summary>The key is the index of the group.</summary>
    public Dictionary<int, bool> BezierControlGroupsVisiblity { get; private set; }

    public Dictionary<NormalData, bool> NormalsVisibility { get; private set; }

    public void Initialize() => (BezierControlGroupsVisiblity, NormalsVisibility) = ([], []);

    public bool IsBezierControlGroupVisible(int index) => BezierControlGroupsVisiblity?.GetValueOrDefault(index, true) ?? true;

    public bool IsNormalVisible(NormalData normal) => NormalsVisibility?.GetValueOrDefault(normal, true) ?? true;
}
