using System.Collections.Generic;

namespace Roded.Gameplay.Tracks;

/// <summary>What a tool that builds tracks shows of a path: everything that nobody has hidden.</summary>
public sealed class TrackPathEditorProperties
{
    /// <summary>By the number of the group.</summary>
    public Dictionary<int, bool> BezierControlGroupsVisiblity { get; private set; }

    public Dictionary<NormalData, bool> NormalsVisibility { get; private set; }

    public void Initialize() => (BezierControlGroupsVisiblity, NormalsVisibility) = ([], []);

    public bool IsBezierControlGroupVisible(int index) => BezierControlGroupsVisiblity?.GetValueOrDefault(index, true) ?? true;

    public bool IsNormalVisible(NormalData normal) => NormalsVisibility?.GetValueOrDefault(normal, true) ?? true;
}
