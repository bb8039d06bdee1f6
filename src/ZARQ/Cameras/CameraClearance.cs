using System;
using Engine;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Worlds;

namespace ZARQ.Cameras;

/// <summary>
/// Keeps a camera out of the things behind the pup that it follows. It rises over roofs, beginning well before them, and
/// passes behind higher buildings. It goes through trees. Things that stand between the camera and the pup then fade (see
/// <see cref="VFX.OcclusionHandler"/>).
/// </summary>
public sealed class CameraClearance : CameraPoseChanger
{
    // How steeply it rises towards a roof.
    private const float Slope = 0.6f;

    // Around everything, in metres.
    private const float Room = 1;
    private const float AboveGround = 1.4f;

    // In metres: the distance from which a high building counts, and the distance to the side at which it doesn't count any more.
    private const float HighThingsReach = 9;
    private const float FadesAside = 4;

    // In metres: the ground is looked for from above the camera, as far down.
    private const float AboveHills = 30;
    private const float DownToGround = 80;

    // When there is nothing to follow.
    private const float UsualDistance = 8;

    private const float SecondsToGoBack = 0.35f;
    private const float SecondsToRise = 0.25f;

    // From the pup to the camera: where the ground must not hide it.
    private static readonly float[] s_spots = [0.35f, 0.65f, 1];

    private static readonly Collider[] s_near = new Collider[64];

    /// <summary>In metres above the ground: the camera passes behind higher things.</summary>
    [Authored]
    private float _highest = 7.5f;

    private float _lift;
    private float _liftSpeed;
    private float _back;
    private float _backSpeed;
    private int _frame = -1;

    public override void Change(ref CameraPose pose)
    {
        var forward = pose.Rotation * Vector3.Forward;
        // The point in the middle of the picture stays there.
        var seen = pose.Position + forward * FindDistance(pose);
        var away = new Vector3(-forward.X, 0, -forward.Z).Normalized;
        var isNew = _frame != Clock.FrameCount - 1;
        var wantedBack = FindWayBack(pose.Position, away);
        _back = isNew ? wantedBack : Math.Max(Maths.SmoothDamp(_back, wantedBack, ref _backSpeed, SecondsToGoBack, float.PositiveInfinity, Clock.Delta), 0);
        pose.Position += away * _back;
        var wantedLift = FindLift(pose.Position, seen);
        _lift = isNew ? wantedLift : Maths.SmoothDamp(_lift, wantedLift, ref _liftSpeed, SecondsToRise, float.PositiveInfinity, Clock.Delta);
        _frame = Clock.FrameCount;
        pose.Position += Vector3.Up * _lift;
        pose.Rotation = Quaternion.Look(seen - pose.Position, Vector3.Up);
    }

    private float FindDistance(in CameraPose pose)
        => GetComponent<VirtualCamera>() is { } camera && Alive(camera.LookAt) ? Vector3.Distance(camera.LookAt.Position, pose.Position) : UsualDistance;

    // How much further away the camera must be not to stand in something high. It begins before it is there.
    private float FindWayBack(Vector3 place, Vector3 away)
    {
        var needed = 0f;
        var side = new Vector3(away.Z, 0, -away.X);
        var count = Queries.OverlapSphere(place, HighThingsReach, s_near, LayerConstants.LayerMasks.OBSTACLES);
        for (var i = 0; i < count; i++)
        {
            var box = s_near[i].Bounds;
            if (s_near[i].IsTrigger || box.Size.Y <= _highest)
            {
                continue;
            }
            var radius = Math.Max(box.Extents.X, box.Extents.Z) + Room;
            var way = place - box.Center;
            // Along the line of sight: behind the middle counts up.
            float behind = Vector3.Dot(way, away), beside = Math.Abs(Vector3.Dot(way, side));
            if (behind > -radius - 1)
            {
                needed = Math.Max(needed, Math.Max(radius - behind, 0) * Maths.SmoothStep(1, 0, (beside - radius) / FadesAside));
            }
        }
        return needed;
    }

    private float FindLift(Vector3 place, Vector3 seen)
    {
        var lowest = float.NegativeInfinity;
        foreach (var spot in s_spots)
        {
            var between = Vector3.Lerp(seen, place, spot);
            if (Queries.Ray(new Ray(between with { Y = place.Y + AboveHills }, Vector3.Down), out var ground, DownToGround, LayerConstants.LayerMasks.TERRAIN))
            {
                lowest = Math.Max(lowest, seen.Y + (ground.Point.Y + AboveGround * spot - seen.Y) / spot);
            }
        }
        var count = Queries.OverlapSphere(place, _highest / Slope, s_near, LayerConstants.LayerMasks.OBSTACLES);
        for (var i = 0; i < count; i++)
        {
            var box = s_near[i].Bounds;
            if (!s_near[i].IsTrigger && box.Size.Y <= _highest)
            {
                float x = Math.Max(Math.Abs(place.X - box.Center.X) - box.Extents.X - Room, 0), z = Math.Max(Math.Abs(place.Z - box.Center.Z) - box.Extents.Z - Room, 0);
                var needed = box.Max.Y + Room - MathF.Sqrt(x * x + z * z) * Slope;
                if (needed > Math.Max(lowest, place.Y) && s_near[i].GetComponentInParent<ILookedThrough>() is not { IsLookedThrough: true })
                {
                    lowest = needed;
                }
            }
        }
        return Math.Max(lowest - place.Y, 0);
    }
}
