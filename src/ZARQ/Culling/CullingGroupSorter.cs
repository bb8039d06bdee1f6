using System;
using System.Collections.Generic;
using Engine.Device;
using Engine.Objects;
using Roded.QXV.Debugging;
using ZARQ.Assets;

namespace ZARQ.Culling;

/// <summary>Anchors that stand together and share what tells them that they are seen.</summary>
public sealed class CullingGroupSorter : SceneComponent
{
    private const string DISABLE_SORTED_GROUPS_KEY = "DisableSortedCullingGroups";

    [Serializable]
    public sealed class SortedGroup
    {
        public List<AssetAnchor> AssetAnchors = [];
        public CullingGroupHandler ParentCullingGroup;
    }

    [Authored]
    private List<SortedGroup> m_SortedGroups = [];

    /// <summary>For developers, to see how the town is without them.</summary>
    public static bool SortedCullingGroupsAreDisabled() => BuildInfo.IsDevelopmentBuild && Preferences.GetInt(DISABLE_SORTED_GROUPS_KEY) != 0;

    public static void ToggleDisableSortedCullingGroups() => Preferences.SetInt(DISABLE_SORTED_GROUPS_KEY, SortedCullingGroupsAreDisabled() ? 0 : 1);

    protected override void OnCreated()
    {
        if (SortedCullingGroupsAreDisabled())
        {
            m_SortedGroups.ForEach(static group => group.AssetAnchors.ForEach(static anchor => anchor.Dispose()));
        }
    }
}
