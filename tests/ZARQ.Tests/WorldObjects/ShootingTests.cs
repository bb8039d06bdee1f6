/*
 * Checks the two moving parts of the shooting games apart from each other: the spawner, which is
 * asked at given times for the lanes to fill, and the thrown ball, which is launched and then
 * followed frame by frame.
 */
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

public sealed class ShootingTests : WorldObjectTest
{
    [Fact]
    public void Waves_come_at_their_times_and_those_that_were_missed_never()
    {
        Write("Waves.asset.json", """
            {
              "type": "ShootingGalleryData",
              "SpawningRules": [{ "SpawnInterval": 1, "LaneRules": [{ "SpawnChance": 1 }, { "SpawnChance": 0 }] }, { "StartTime": 10, "SpawnInterval": 5, "LaneRules": [{ "SpawnChance": 0 }, { "SpawnChance": 1 }, { "SpawnChance": 1 }] }]
            }
            """);
        using var spawner = new ShootingGalleryBoulderSpawner(Resources.Load<ShootingGalleryData>("Waves"));
        spawner.StartSpawner();
        var lanes = new List<string>();
        // The jump from 0.9 to 3.1 passes the times 1, 2 and 3 but gives one wave, not three. At
        // 10 the second rule takes over, so lane 0 falls silent and lanes 1 and 2 come together,
        // again at 15.
        foreach (var time in (float[])[0, 0.9f, 3.1f, 3.2f, 10, 14.9f, 15])
        {
            lanes.Add(string.Concat(spawner.UpdateSpawner(time).Select(static order => order.LaneIndex)));
        }
        Assert.Equal(["0", "", "0", "", "12", "", "12"], lanes);
    }

    [Fact]
    public void A_thrown_ball_flies_in_an_arc_arrives_once_and_falls_on()
    {
        Write("Thrown.template.json", """
            { "components": [{ "type": "RigidBody", "IsKinematic": true }, { "type": "SphereCollider", "as": "round", "ComponentEnabled": false }, { "type": "TennisShootableObject", "RigidBody": ".", "Collider": "round" }] }
            """);
        var ball = Instantiate(Resources.Load<SceneObject>("Thrown")).GetComponent<TennisShootableObject>();
        var arrivals = 0;
        Frames(1);
        ball.LaunchTo(null, new Vector3(4, 2, 0), heightStrength: 2, duration: 1, (_, _) => arrivals++);
        Frames(30);
        // About half way, the straight line to a height of 2 is at 1, and the strength of 2 lifts
        // the ball to 3.
        Assert.Equal(3, ball.Transform.Position.Y, 0.15f);
        Frames(35);
        Assert.Equal(1, arrivals);
        Assert.True(ball.Transform.Position.X > 4, "it goes on a little");
        Frames(120);
        Assert.False(Alive(ball));
    }
}
