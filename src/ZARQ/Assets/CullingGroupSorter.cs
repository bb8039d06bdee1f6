using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Roded.QXV.Debugging;
using ZARQ.Assets;

namespace ZARQ.Culling;

/// <summary>Groups anchors that stand close together, so that they share one culling group.</summary>
public sealed class CullingGroupSorter : SceneComponent
{
    private const string DISABLE_SORTED_GROUPS_KEY = "DisableSortedCullingGroups";

    /// <summary>A sphere around the spheres of its anchors. The sorter compares the size that each group would get with one more anchor.</summary>
    [Serializable]
    public sealed class SortedGroup
    {
        public Vector3 Center;
        public float Radius;
        public List<AssetAnchor> AssetAnchors = [];
        public CullingGroupHandler ParentCullingGroup;
        public float PreviewRadius;

        public SortedGroup()
        {
        }

        public SortedGroup(AssetAnchor first)
        {
            AssetAnchors.Add(first);
            Refresh();
        }

        public void Refresh()
        {
            var members = AssetAnchors.Select(FindOwnGroup).Where(static group => Alive(group)).ToList();
            if (members.Count == 0)
            {
                return;
            }
            var box = new Bounds(members[0].Center, Vector3.Zero);
            foreach (var member in members)
            {
                box.Encapsulate(new Bounds(member.Center, Vector3.One * (member.Radius * 2)));
            }
            var middle = new Vector3(Round(box.Center.X), Round(box.Center.Y), Round(box.Center.Z));
            Center = middle == Center ? Center : middle;
            Radius = Round(members.Max(member => Vector3.Distance(Center, member.Center) + member.Radius));
        }

        /// <summary>How large it would be with this one too.</summary>
        public void Preview(AssetAnchor anchor)
        {
            AssetAnchors.Add(anchor);
            Refresh();
            PreviewRadius = Radius;
            AssetAnchors.Remove(anchor);
            Refresh();
        }

        /// <summary>Makes the ball that all of them can share, in place of an earlier one.</summary>
        public void CreateParentCullingGroup(Transform parent, float cullingDistance)
        {
            if (Alive(ParentCullingGroup))
            {
                Life.DestroyNow(ParentCullingGroup.SceneObject);
            }
            var made = new SceneObject("ParentCullingGroup", parent);
            made.Transform.Position = Center;
            ParentCullingGroup = made.AddComponent<CullingGroupHandler>();
            ParentCullingGroup.SetUp(Radius, cullingDistance);
        }

        // One that follows the common ball already keeps its own below itself.
        [AliveOrNull]
        private CullingGroupHandler FindOwnGroup(AssetAnchor anchor)
            => !Alive(anchor) ? null
                : IfAlive(anchor.CullingGroupHandler) is { } own && own != ParentCullingGroup ? own
                : anchor.GetComponentsInChildren<CullingGroupHandler>(includeInactive: true).FirstOrDefault(group => group != ParentCullingGroup);

        private static float Round(float value) => MathF.Round(value, 2, MidpointRounding.AwayFromZero);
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
            m_SortedGroups.ForEach(static group => group.AssetAnchors.ForEach(static anchor => IfAlive(anchor)?.Dispose()));
        }
    }
}
