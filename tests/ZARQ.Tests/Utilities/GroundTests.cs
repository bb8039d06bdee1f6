/*
 * Checks the helpers that pick ray hits, find the ground, lean things with a slope and choose free
 * spots around an anchor. The constructor lays a flat ground for each test, and the tests put
 * boxes above it or tilt, relabel or switch off the ground itself. Expected heights and places
 * follow from the sizes of these boxes.
 */
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using Engine.Physics;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.Tests.Utilities;

public sealed class GroundTests : GameTest
{
    private const string Terrain = LayerConstants.LayerNames.TERRAIN;
    private const string Obstacles = LayerConstants.LayerNames.OBSTACLES;

    private readonly BoxCollider _ground;

    /// <summary>
    /// Its centre lies at -0.5 and it is 1 high, so the top is at height 0. It reaches 20 to each
    /// side, which leaves places at 90 or 100 without ground.
    /// </summary>
    public GroundTests() => _ground = MakeBox("Ground", Terrain, new(0, -0.5f, 0), new(40, 1, 40));

    private static Transform Anchor(Vector3 at)
    {
        var anchor = new SceneObject("Anchor").Transform;
        anchor.Position = at;
        return anchor;
    }

    [Fact]
    public void The_nearest_hit_counts_and_wanted_layers_come_first()
    {
        // The tops lie at 5.5 and 3.5, so from the ray's start at 10 the distances are 4.5 to the
        // roof, 6.5 to the branch and 10 to the ground.
        var roof = MakeBox("Roof", Obstacles, new(0, 5, 0), Vector3.One);
        var branch = MakeBox("Branch", Obstacles, new(0, 3, 0), Vector3.One);
        var hits = new RayHit[4];
        var count = Queries.Ray(new Ray(new(0, 10, 0), Vector3.Down), hits);
        Assert.Equal(3, count);

        Collider Closest(Vector3? from = null, Collider[] without = null, int layers = -1)
            => RaycastHelper.GetClosestRaycastHit(hits, count, from, without, layers).Collider;
        Assert.Same(roof, Closest());
        Assert.Same(branch, Closest(without: [roof]));
        // Measured from height 1 instead, the ground is 1 away, the branch 2.5 and the roof 4.5,
        // and the order turns round.
        Assert.Same(_ground, Closest(from: new(0, 1, 0)));
        Assert.Same(_ground, Closest(layers: LayerConstants.LayerMasks.TERRAIN));
        // Layers are a preference and not a filter: with the ground excluded, the branch wins
        // although it lies on another layer.
        Assert.Same(branch, Closest(without: [roof, _ground], layers: LayerConstants.LayerMasks.TERRAIN));

        // Excluded colliders are kept but go to the end, so the branch comes after the farther
        // roof.
        RaycastHelper.SortRaycastHits(hits, count, new Vector3(0, 1, 0), [branch]);
        Assert.Equal([_ground, roof, branch], hits.Take(count).Select(hit => hit.Collider));

        Assert.Empty(Complaints);
        // Two complaints are expected: one when no hit is left, one for a count of 5 with an array
        // of 4.
        Closest(without: [roof, _ground, branch]);
        RaycastHelper.GetClosestRaycastHit(hits, 5);
        Assert.Equal(2, Complaints.Count);
    }

    [Fact]
    public void An_excluded_first_hit_does_not_win_by_its_layer()
    {
        // The roof is the nearest hit and the sole one on the wanted layer, but it is excluded.
        // The ground must win from outside that layer.
        var roof = MakeBox("Roof", Terrain, new(0, 5, 0), Vector3.One);
        _ground.SceneObject.Layer = LayerConstants.Layers.OBSTACLES;
        var hits = new RayHit[4];
        var count = Queries.Ray(new Ray(new(0, 10, 0), Vector3.Down), hits);
        Assert.Same(_ground, RaycastHelper.GetClosestRaycastHit(hits, count, null, [roof], LayerConstants.LayerMasks.TERRAIN).Collider);
    }

    [Fact]
    public void The_ground_is_found_below_and_above()
    {
        Assert.True(FollowTerrainHelper.GetOnTerrainPosition(new(1, 3, 1), 5, 100) == new Vector3(1, 0, 1));
        Assert.True(FollowTerrainHelper.GetOnTerrainPosition(new(1, -3, 1), 5, 100) == new Vector3(1, 0, 1));
        // Where there is no ground, the position comes back unchanged.
        Assert.True(FollowTerrainHelper.GetOnTerrainPosition(new(100, 3, 1), 5, 100) == new Vector3(100, 3, 1));

        MakeBox("Roof", Obstacles, new(0, 5, 0), Vector3.One);
        // The result is false because an obstacle is hit first, yet place still receives the top
        // of the roof, 5 + 0.5. Two to the side the ray passes the roof and reaches the ground.
        Assert.False(FollowTerrainHelper.GetOnTerrainFreePosition(new(0, 10, 0), out var place, 0, 100));
        Assert.True(place == new Vector3(0, 5.5f, 0));
        Assert.True(FollowTerrainHelper.GetOnTerrainFreePosition(new(2, 10, 0), out place, 0, 100));
        Assert.True(place == new Vector3(2, 0, 0));
        Assert.False(FollowTerrainHelper.GetOnTerrainFreePosition(new(100, 10, 0), out _, 0, 100));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Things_lean_with_the_slope_and_keep_their_heading(bool isPushed)
    {
        _ground.Transform.Rotation = Quaternion.FromEuler(0, 0, 30);
        var thing = Anchor(new(0, 3, 0));
        var body = isPushed ? thing.SceneObject.AddComponent<RigidBody>() : null;
        // The third anchor hangs beyond the ground and must not disturb the slope found by the
        // other two.
        List<Transform> anchors = [Anchor(new(-1, 3, 0)), Anchor(new(1, 3, 0)), Anchor(new(90, 0, 0))];

        var middle = FollowTerrainHelper.SnapToTerrain(thing, thing, anchors, doRotate: true, snapRotate: true, false, -1, 1, 2, body);
        Assert.True(Vector3.Distance(middle, FollowTerrainHelper.GetOnTerrainPosition(new(0, 0, 0), 5, 100)) < 1e-3f);
        Assert.True(Vector3.Distance(thing.Up, _ground.Transform.Up) < 1e-3f, $"{thing.Up}");
        Assert.True(Vector3.Distance(thing.Forward, Vector3.Forward) < 1e-3f, $"{thing.Forward}");
        // The ground point is returned, not applied: the thing has turned but stays at height 3
        // until the caller moves it.
        Assert.True(thing.Position == new Vector3(0, 3, 0));

        thing.Rotation = Quaternion.Identity;
        // Without snapping, the thing turns by deltaTime * speed = 0.1 * 5 = half of the 30
        // degrees, hence 15.
        FollowTerrainHelper.SnapToTerrain(thing, thing, anchors, true, snapRotate: false, false, deltaTime: 0.1f, speed: 5, 2, body);
        Assert.Equal(15, Quaternion.Angle(thing.Rotation, Quaternion.Identity), 1);
        Assert.True(FollowTerrainHelper.SnapToTerrain(thing, thing, [], true, true, false, -1, 1, 2) == thing.Position);
    }

    /// <summary>
    /// Spots 0 to 3 lie 1.5 from the middle along the axes. Spots 4 to 7 lie on the diagonals,
    /// 1.768 in each direction, which makes a distance of 2.5, and spot 8 is back on an axis at
    /// that same distance.
    /// </summary>
    [Theory]
    [InlineData(0, 1.5f, 0)]
    [InlineData(1, -1.5f, 0)]
    [InlineData(2, 0, -1.5f)]
    [InlineData(3, 0, 1.5f)]
    [InlineData(4, 1.768f, -1.768f)]
    [InlineData(5, -1.768f, 1.768f)]
    [InlineData(6, -1.768f, -1.768f)]
    [InlineData(7, 1.768f, 1.768f)]
    [InlineData(8, 2.5f, 0)]
    public void Spots_lie_in_rings(int index, float x, float z)
        => Assert.True(Vector3.Distance(new(x, 0, z), SpawnHelper.GetSpawnPosition(index, Vector3.Zero, Vector3.Forward, Vector3.Right)) < 1e-3f);

    [Fact]
    public void Taken_spots_are_left_out()
    {
        // The roof covers spot 0, so the search returns spot 1 and leaves next at 2, the first
        // index not yet tried. The caller keeps next between calls to go on from there.
        MakeBox("Roof", Obstacles, new(1.5f, 4, 0), Vector3.One);
        var anchor = Anchor(new(0, 1, 0));
        var next = 0;
        Assert.True(SpawnHelper.GetNextSpawnPosition(ref next, anchor) == new Vector3(-1.5f, 0, 0));
        Assert.Equal(2, next);
        Assert.True(SpawnHelper.GetNextSpawnPosition(ref next, anchor) == new Vector3(0, 0, -1.5f));

        // From below the roof one doesn't see it.
        next = 0;
        Assert.True(SpawnHelper.GetNextSpawnPosition(ref next, anchor, raycastHeightAnchor: Anchor(new(0, 2, 0))) == new Vector3(1.5f, 0, 0));

        _ground.SceneObject.SetActive(false);
        next = 0;
        // With no ground at all the search gives up with next at 101 and returns zero, not the
        // anchor's place at height 1.
        Assert.True(SpawnHelper.GetNextSpawnPosition(ref next, anchor) == Vector3.Zero);
        Assert.Equal(101, next);
    }

    [Fact]
    public void Some_spots_must_be_within_walking_reach()
    {
        // The fence runs along the whole depth of the ground between the anchor and spot 0 at x =
        // 1.5, so spot 1 on the near side is the first within reach. It stands on the terrain
        // layer so that the path surface takes it in.
        MakeBox("Fence", Terrain, new(0.75f, 0.5f, 0), new(0.2f, 2, 40));
        var surface = Make<PathSurface>();
        surface.GroundLayers = LayerConstants.LayerMasks.TERRAIN;
        surface.Build();
        var next = 0;
        var place = SpawnHelper.GetNextSpawnPosition(ref next, Anchor(new(0, 0, 0)), forceOnNavigationMesh: true);
        Assert.True(Vector3.Distance(place, new(-1.5f, 0, 0)) < 0.1f, $"{place}");
    }
}
