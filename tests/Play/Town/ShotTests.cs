using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Numbers;
using Engine.Paths;
using Roded.Touches;
using ZARQ.Characters;
using ZARQ.WorldObjects;

namespace Play;

/// <summary>The pup hits the touched target, wherever it stands.</summary>
[Collection(Collection)]
public sealed class ShotTests : TownInside
{
    private const int Sides = 8;
    private static readonly float[] s_distances = [3, 7, 12];

    [Fact]
    public void A_shot_from_any_side_and_distance_hits_the_can_that_was_touched()
    {
        Start();
        Pup.GetCharacterController<NavigationController>().Agent.Warp(new Vector3(43, 0, -18));
        Run(2);
        // The cans stand side by side on one table.
        var cans = FindAll<WorldObject>().Where(static thing => thing.SceneObject.Name is "CanLeft" or "CanMiddle" or "CanRight").ToArray();
        Assert.Equal(3, cans.Length);
        var hit = new List<WorldObject>();
        foreach (var target in FindAll<ShootableBehavior>())
        {
            target.OnShootSequenceDone += shot => hit.Add(shot.CurrentWorldObject);
        }
        for (var shot = 0; shot < Sides * s_distances.Length; shot++)
        {
            var can = cans[shot % cans.Length];
            var distance = s_distances[shot / Sides];
            var place = can.Transform.Position + Quaternion.FromEuler(0, shot % Sides * 360f / Sides, 0) * new Vector3(0, 0, distance);
            WaitUntil(() => !Pup.IsCharacterBusy && can.WorldObjectTouchReceiver.IsHandlingTouch && can.Context.GetCurrentStateBehaviour<ShootableBehavior>() is not null, $"{can.SceneObject.Name} doesn't come back");
            Assert.True(PathWorld.Nearest(place with { Y = 0 }, 3, out var ground), $"nobody can stand at {place}");
            Pup.GetCharacterController<NavigationController>().Agent.Warp(ground);
            Run(0.5f);
            hit.Clear();
            can.WorldObjectTouchReceiver.OnTouchBegan(new TouchEvent { Phase = Engine.Device.TouchPhase.Began });
            can.WorldObjectTouchReceiver.OnTouchEnded(new TouchEvent { Phase = Engine.Device.TouchPhase.Ended });
            var nearest = float.PositiveInfinity;
            WaitUntil(() =>
            {
                foreach (var ball in FindAll<ShootableObject>())
                {
                    nearest = MathF.Min(nearest, Vector3.Distance(ball.Transform.Position, can.Transform.Position));
                }
                return hit.Count > 0;
            }, $"{can.SceneObject.Name} isn't hit from {ground}");
            Assert.InRange(nearest, 0, 1.5f);
            Run(0.5f);
            Assert.Equal([can], hit);
        }
    }

    private void WaitUntil(Func<bool> isSo, string otherwise)
    {
        for (var frame = 0; !isSo(); frame++)
        {
            Assert.True(frame < 1200, otherwise);
            App.RunFrame(Frame);
        }
    }
}
