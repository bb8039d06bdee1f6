using System;
using System.Linq;
using Engine.Numbers;
using Engine.Paths;
using Engine.Physics;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

public sealed class BallTests : WorldObjectTest
{
    private const float Step = 0.02f;

    private const string Field = """
        {
          "states": [{ "name": "Rolls", "do": [{ "type": "BallBehavior", "RigidBody": ".", "TriggerCollider": "feels", "Renderer": "Looks", "FieldLimitsColliderParent": "Field" }] }],
          "components": [
            { "type": "RigidBody", "Drag": 0.5, "AngularDrag": 0.8 }, { "type": "SphereCollider", "Radius": 0.5 }, { "type": "SphereCollider", "as": "feels", "Radius": 0.6, "IsTrigger": true }
          ],
          "children": [{ "name": "Looks", "components": ["MeshRenderer"] }, { "name": "Field", "components": [{ "type": "BoxCollider", "Size": [12, 8, 12], "IsTrigger": true }] }]
        }
        """;

    [Fact]
    public void A_ball_kicked_a_thousand_times_anywhere_is_always_back_within_ten_seconds()
    {
        const int Balls = 20, Kicks = 50;
        var balls = Enumerable.Range(0, Balls).Select(MakeField).ToArray();
        Build(new Bounds(new Vector3(Balls * 10, 0, 0), new Vector3(Balls * 20 + 20, 10, 20)));
        var random = new Random(5);
        for (var kick = 0; kick < Kicks; kick++)
        {
            foreach (var ball in balls)
            {
                var turn = random.NextSingle() * MathF.Tau;
                var body = ball.CurrentWorldObject.SceneObject.GetComponent<RigidBody>();
                body.Velocity = new Vector3(MathF.Cos(turn), random.NextSingle() * 0.7f, MathF.Sin(turn)) * (4 + random.NextSingle() * 12);
            }
            var seconds = 0f;
            do
            {
                Pass(0.5f);
                Assert.InRange(seconds += 0.5f, 0, 10);
            }
            while (!Array.TrueForAll(balls, static ball => ball.WaitsForFinger));
        }
    }

    [Fact]
    public void A_goal_hides_the_ball_and_it_comes_back_to_where_it_began()
    {
        var ball = MakeField(0);
        Build(new Bounds(Vector3.Zero, new Vector3(20, 10, 20)));
        MakeBox(BallBehavior.GOALIE_COLLIDER_NAME, "Default", new Vector3(0, 0.5f, 4), new Vector3(3, 2, 1)).IsTrigger = true;
        var goals = 0;
        ball.OnGoal += () => goals++;
        ball.Kick(new Vector3(0, 0, 4), isHigh: false);
        Pass(0.8f);
        Assert.Equal((1, true), (goals, ball.IsLocked));
        Pass(1);
        Assert.False(ball.WaitsForFinger);
        Pass(1.3f);
        Assert.True(ball.WaitsForFinger);
        Assert.InRange(Vector3.Distance(ball.Place, new Vector3(0, 0.5f, 0)), 0, 0.1f);
    }

    // Ground with two walls, a gap on every side, and a block on which a ball could come to rest.
    private BallBehavior MakeField(int number)
    {
        var middle = new Vector3(number * 20, 0, 0);
        MakeBox("Ground", "Terrain", middle + Vector3.Down * 0.5f, new Vector3(20, 1, 20));
        MakeBox("Obstacles", "Obstacles", middle + new Vector3(5, 1, 0), new Vector3(0.5f, 2, 7));
        MakeBox("Obstacles", "Obstacles", middle + new Vector3(0, 1, -5), new Vector3(7, 2, 0.5f));
        MakeBox("Block", "Obstacles", middle + new Vector3(-3.5f, 1, 3.5f), new Vector3(3, 2, 3));
        var ball = Place(Field.Replace("\"states\"", $"\"at\": [{middle.X}, 0.5, 0], \"states\"", StringComparison.Ordinal));
        return ball.GetBehaviour<BallBehavior>();
    }

    private static void Build(Bounds area) => Make<PathSurface>("Paths").Grid = new PathBuilder().Build(area);

    private void Pass(float seconds)
    {
        for (var i = 0; i < seconds / Step; i++)
        {
            Frames(1, Step);
            Turn(Step);
        }
    }
}
