using System.Collections.Generic;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using RodedStudios;
using ZARQ.Assets;
using ZARQ.Culling;

namespace ZARQ.Tests.Culling;

public sealed class CullingGroupTests : GameTest
{
    private readonly List<string> _told = [];

    [Fact]
    public void A_place_tells_when_it_comes_into_sight_and_when_all_of_it_has_left()
    {
        var camera = Make<Camera>("Eye");
        var group = Open("""{ "type": "CullingGroupHandler", "m_BoundingSphereLocations": ["A", "B"], "m_BoundingSpheresRadius": 1, "m_IsStatic": false }""");
        Assert.Equal((true, true), (group.IsInitialized, group.IsInvisible));
        group.UpdateCamera(camera);
        Frames(2);
        Assert.Equal(["seen"], _told);
        Assert.True(group.IsAllVisible);
        camera.Transform.Rotation = Quaternion.FromEuler(0, 180, 0);
        Frames(2);
        Assert.Equal(["seen", "gone"], _told);
        group.Transform.Position = new Vector3(0, 0, -40);
        Frames(3);
        Assert.Equal(["seen", "gone", "seen"], _told);
    }

    [Fact]
    public void What_must_always_be_there_is_there_at_once()
    {
        var group = Open("""{ "type": "CullingGroupHandler", "m_BoundingSphereLocations": ["A"], "m_ForceVisible": true }""");
        Assert.Equal((true, true), (group.IsAnyVisible, group.IsSimpleGroup));
        Assert.Equal(["seen"], _told);
        Assert.Equal((true, false), (group.IsPointWithinGroup(new Vector3(0.9f, 0, 10)), group.IsPointWithinGroup(new Vector3(1, 0, 10))));
    }

    [Theory]
    [InlineData(4, 1, 2, true)]
    [InlineData(1, 4, 2, false)]
    public void Long_thin_models_are_refused(float x, float y, float z, bool isFine) => Assert.Equal(isFine, DataAsset.Create<RodedLODLimits>().VerifyBoundsSize(new Vector3(x, y, z)));

    [Fact]
    public void The_level_of_detail_follows_from_the_size_in_the_picture()
    {
        var camera = Make<Camera>("Eye");
        camera.FieldOfView = 90;
        var group = Make<LodGroup>("Tree");
        group.Size = 2;
        group.Levels = [new LodLevel { ScreenHeight = 0.2f }, new LodLevel { ScreenHeight = 0.05f }];
        foreach (var (distance, level) in ((float, int)[])[(4, 0), (10, 1), (40, 2)])
        {
            group.Transform.Position = new Vector3(0, 0, distance);
            Assert.Equal((level, level), (LODHelper.GetVisibleLOD(group, camera), LODHelper.GetVisibleLOD(group, null)));
        }
    }

    [Fact]
    public void Anchors_that_stand_together_share_a_ball_round_all_of_them()
    {
        Write("Pair.template.json", """
            { "children": [
                { "name": "Left", "at": [-3, 0, 0], "components": [{ "type": "CullingGroupHandler", "m_BoundingSphereLocations": ["Left"], "m_BoundingSpheresRadius": 1 }, { "type": "AssetAnchor", "m_CullingGroup": "Left" }] },
                { "name": "Right", "at": [3, 0, 0], "components": [{ "type": "CullingGroupHandler", "m_BoundingSphereLocations": ["Right"], "m_BoundingSpheresRadius": 3 }, { "type": "AssetAnchor", "m_CullingGroup": "Right" }] }
            ] }
            """);
        var anchors = Instantiate(Resources.Load<SceneObject>("Pair")).GetComponentsInChildren<AssetAnchor>().ToArray();
        var group = new CullingGroupSorter.SortedGroup(anchors[0]);
        group.Preview(anchors[1]);
        // From -4 to 6.
        Assert.Equal((new Vector3(-3, 0, 0), 1, 5), (group.Center, group.Radius, group.PreviewRadius));
        group.AssetAnchors.Add(anchors[1]);
        group.Refresh();
        group.CreateParentCullingGroup(Make<Camera>("Parent").Transform, 50);
        group.CreateParentCullingGroup(Make<Camera>("Parent").Transform, 50);
        Assert.Equal((new Vector3(1, 0, 0), 5), (group.ParentCullingGroup.Center, group.ParentCullingGroup.Radius));
    }

    private CullingGroupHandler Open(string component)
    {
        Write("Place.template.json", $$"""{ "components": [{{component}}], "children": [{ "name": "A", "at": [0, 0, 10] }, { "name": "B", "at": [1, 0, 12] }] }""");
        var group = Instantiate(Resources.Load<SceneObject>("Place")).GetComponent<CullingGroupHandler>();
        group.OnBecomeVisible += _ => _told.Add("seen");
        group.OnBecomeInvisible += _ => _told.Add("gone");
        group.Initialize();
        return group;
    }
}
