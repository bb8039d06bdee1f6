using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Assets;

namespace ZARQ.Culling;

/// <summary>Anchors that stand together and share what tells them that they are seen.</summary>
public sealed class CullingGroupSorter : SceneComponent
{
    private const string DISABLE_SORTED_GROUPS_KEY = "DisableSortedCullingGroups";

    public sealed class SortedGroup
    {
        public List<AssetAnchor> AssetAnchors = [];
        public CullingGroupHandler ParentCullingGroup;
    }

    [Authored]
    private List<SortedGroup> m_SortedGroups = [];

    /// <summary>For developers, to see how the town is without them.</summary>
    public static bool SortedCullingGroupsAreDisabled() => false;

    public static void ToggleDisableSortedCullingGroups()
    {
    }
}
