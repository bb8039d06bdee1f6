using System;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;

namespace Engine.Tests.Physics;

public sealed class QueriesTests : EngineTest
{
    private readonly RayHit[] _hits = new RayHit[8];
    private readonly Collider[] _found = new Collider[8];

    private static T Place<T>(Vector3 at, string name = "Thing") where T : Collider
    {
        var collider = Make<T>(name);
        collider.Transform.Position = at;
        return collider;
    }

    private static Mesh Square()
    {
        var mesh = new Mesh
        {
            Vertices = [new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1), new(1, 0, -1)],
            Triangles = [[0, 1, 2, 0, 2, 3]],
        };
        mesh.SetTexCoords(1, [new(0, 0), new(0, 1), new(1, 1), new(1, 0)]);
        return mesh;
    }

    [Fact]
    public void A_ray_meets_every_shape_from_outside_nearest_first()
    {
        Place<SphereCollider>(new(0, 0, 6), "ball");
        var box = Place<BoxCollider>(new(0, 0, 2), "box");
        box.Transform.LocalScale = new(1, 1, 2);
        Place<CapsuleCollider>(new(0, 0, 4), "pill").IsTrigger = true;
        Place<BoxCollider>(new(0, 0, -2), "behind");
        Place<BoxCollider>(new(0, 0, 0.4f), "around");

        var count = Queries.Ray(new Ray(new(0, 0, 0), Vector3.Forward), _hits);
        Assert.Equal(["box", "pill", "ball"], _hits.Take(count).Select(hit => hit.Collider.SceneObject.Name));
        Assert.Equal([1, 3.5f, 5.5f], _hits.Take(count).Select(hit => MathF.Round(hit.Distance, 4)));
        Assert.All(_hits.Take(count), hit => Assert.True(Vector3.Back == hit.Normal));
        Assert.Equal(1, Queries.Ray(new Ray(new(0, 0, 0), Vector3.Forward), _hits, 3));
        Assert.Equal(2, Queries.Ray(new Ray(new(0, 0, 0), Vector3.Forward), _hits.AsSpan(0, 2)));
    }

    [Fact]
    public void Colliders_are_asked_where_they_are_now_and_only_while_they_are_there()
    {
        var parent = new SceneObject("Parent");
        var box = Make<BoxCollider>("Box", parent.Transform);
        var ray = new Ray(new(0, 0, -5), Vector3.Forward);
        Assert.True(Queries.Ray(ray, out var hit));
        Assert.Equal(4.5f, hit.Distance, 4);

        parent.Transform.Position = new(0, 0, 3);
        Assert.True(Queries.Ray(ray, out hit));
        Assert.Equal(7.5f, hit.Distance, 4);
        Assert.Equal(2.5f, box.Bounds.Min.Z, 4);

        box.SceneObject.Layer = 9;
        Assert.False(Queries.Ray(ray, out _, layers: 1));
        Assert.True(Queries.Ray(ray, out _, layers: 1 << 9));
        parent.SetActive(false);
        Assert.False(Queries.Ray(ray, out _));
        parent.SetActive(true);
        Destroy(box);
        Assert.False(Queries.Ray(ray, out _));
    }

    [Fact]
    public void A_mesh_is_met_from_its_front_and_tells_where_it_was_painted()
    {
        var ground = Place<MeshCollider>(new(0, 1, 0));
        ground.Mesh = Square();
        ground.Transform.LocalScale = new(2, 1, 2);
        Assert.True(Queries.Ray(new Ray(new(1, 5, -1), Vector3.Down), out var hit));
        Assert.Equal(4, hit.Distance, 4);
        Assert.True(Vector3.Up == hit.Normal);
        Assert.True(new Vector2(0.75f, 0.25f) == hit.TexCoord2, hit.TexCoord2.ToString());
        Assert.False(Queries.Ray(new Ray(new(1, -5, -1), Vector3.Up), out _));
    }

    [Theory]
    [InlineData(0, 0, 2.5f)]
    [InlineData(0.9f, 0, 2.7f)]
    [InlineData(0.8f, 0.8f, 2.735f)]
    [InlineData(0.9f, 0.9f, -1)]
    [InlineData(1.1f, 0, -1)]
    public void A_ball_rolls_up_to_a_box(float x, float y, float distance)
    {
        Place<BoxCollider>(new(0, 0, 3.5f));
        var count = Queries.SphereCast(new Ray(new(x, y, 0), Vector3.Forward), 0.5f, _hits);
        Assert.Equal(distance < 0 ? 0 : 1, count);
        if (count > 0)
        {
            Assert.Equal(distance, _hits[0].Distance, 2);
        }
    }

    [Fact]
    public void Casts_report_what_they_touch_at_once_and_slide_past_what_they_miss()
    {
        var wall = Place<MeshCollider>(new(0, 0, 0));
        wall.Mesh = Square();
        Place<SphereCollider>(new(0.2f, 1, 0), "touched");
        var count = Queries.CapsuleCast(new(0, 1, 0), new(0, 2, 0), 0.3f, Vector3.Down, _hits, 10);
        Assert.Equal(2, count);
        Assert.Equal(0, _hits[0].Distance);
        Assert.Equal("touched", _hits[0].Collider.SceneObject.Name);
        Assert.Equal(0.7f, _hits[1].Distance, 2);
        Assert.Equal(1, Queries.CapsuleCast(new(0, 1, 0), new(0, 2, 0), 0.3f, Vector3.Forward, _hits, 10));
    }

    [Fact]
    public void Overlaps_see_turned_boxes_and_keep_their_order()
    {
        var first = Place<BoxCollider>(new(1.1f, 0, 0));
        first.Transform.Euler = new(0, 45, 0);
        var second = Place<CapsuleCollider>(new(0, 1.2f, 0));
        Assert.Equal(2, Queries.OverlapBox(Vector3.Zero, Vector3.One * 0.5f, Quaternion.Identity, _found));
        Assert.Equal([first, second], _found.Take(2));
        first.Transform.Euler = Vector3.Zero;
        Assert.Equal(1, Queries.OverlapBox(Vector3.Zero, Vector3.One * 0.5f, Quaternion.Identity, _found));
        Assert.Equal(0, Queries.OverlapSphere(new(-0.5f, -0.5f, 0), 0.5f, _found));
    }

    [Fact]
    public void The_nearest_point_of_a_shape_is_on_it_or_where_it_was_asked()
    {
        var box = Place<BoxCollider>(new(0, 0, 5));
        Assert.True(new Vector3(0.5f, 0, 5) == box.ClosestPoint(new(4, 0, 5)));
        Assert.True(new Vector3(0.2f, 0, 5) == box.ClosestPoint(new(0.2f, 0, 5)));
        var ball = Place<SphereCollider>(new(0, 0, 0));
        Assert.True(Vector3.Distance(new(0, 0.5f, 0), ball.ClosestPoint(new(0, 3, 0))) < 1e-4f);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void No_place_on_a_turned_box_is_nearer_than_the_one_that_is_found(float stretch)
    {
        // Inside a parent that is longer than wide its corners are no longer square.
        var parent = new SceneObject("Parent");
        parent.Transform.LocalScale = new(1, 1, stretch);
        var box = new SceneObject("Box", parent.Transform).AddComponent<BoxCollider>();
        (box.Center, box.Size) = (new(0.5f, 0, 0), new(2, 1, 0.5f));
        box.Transform.LocalRotation = Quaternion.FromEuler(20, 35, 0);
        foreach (var point in (Vector3[])[new(4, 1, 2), new(-3, 0.2f, 1), new(0.5f, 5, -4), new(1, -2, 0.3f)])
        {
            var found = Vector3.Distance(point, box.ClosestPoint(point));
            var nearest = float.PositiveInfinity;
            for (var i = 0; i <= 40 * 40 * 40; i++)
            {
                var place = box.Center + new Vector3((i % 41 / 40f - 0.5f) * 2, i / 41 % 41 / 40f - 0.5f, (i / 1681 % 41 / 40f - 0.5f) * 0.5f);
                nearest = MathF.Min(nearest, Vector3.Distance(point, box.Transform.ToWorld(place)));
            }
            Assert.InRange(found, nearest - 0.1f, nearest + 1e-3f);
        }
    }

    [Fact]
    public void Random_rays_agree_with_small_steps()
    {
        var random = new Random(7);
        Vector3 Any(float reach) => new(Next(reach), Next(reach), Next(reach));
        float Next(float reach) => (random.NextSingle() * 2 - 1) * reach;
        for (var i = 0; i < 60; i++)
        {
            Collider collider = i % 3 == 0 ? Place<BoxCollider>(Any(6)) : i % 3 == 1 ? Place<SphereCollider>(Any(6)) : Place<CapsuleCollider>(Any(6));
            collider.Transform.Euler = Any(180);
        }
        for (var i = 0; i < 200; i++)
        {
            var ray = new Ray(Any(9), Any(1));
            var hasHit = Queries.Ray(ray, out var hit, 12);
            var walked = 0f;
            var inside = Queries.OverlapSphere(ray.Origin, 0, _found) > 0;
            if (inside)
            {
                continue;
            }
            while (walked < 12 && Queries.OverlapSphere(ray.At(walked), 0.0001f, _found) == 0)
            {
                walked += 0.02f;
            }
            if (hasHit || walked < 12)
            {
                Assert.True(MathF.Abs((hasHit ? hit.Distance : 12) - walked) < 0.3f, $"ray {i}: {hit.Distance} and {walked}");
            }
        }
    }
}
