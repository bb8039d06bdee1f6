using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;

namespace ZARQ.Shots;

/// <summary>
/// What the town's shared camera shows. All of it stays in the part of the picture that no control covers, as near as it fits.
/// <list type="bullet">
/// <item>A thing that is touched needs none: the camera shows it with the pup until it rests again.</item>
/// <item>A <see cref="WorldObjects.ShotBehaviour"/> in a state says what else must be seen, from which side and how near.</item>
/// <item>Rides and games take a shot themselves: <c>cameras.Spotlight.Shots.Take(this, new Shot { Keeps = [ball, goal] })</c>, and give it back.</item>
/// <item>Of several shots the newest counts. A <see cref="Zones.CameraZone"/> that is on goes before them all.</item>
/// </list>
/// </summary>
[Serializable]
public sealed class Shot
{
    /// <summary>The things that stay in the picture, with all their parts, wherever these move.</summary>
    [Authored]
    public List<Transform> Keeps = [];

    /// <summary>Whether the pup may be out of the picture, for things that leave it behind.</summary>
    [Authored]
    public bool LeavesPup;

    /// <summary>Metres of free room around everything. Below 0 the camera comes nearer.</summary>
    [Authored]
    public float Room = 0.3f;

    /// <summary>The side from which the camera looks, in degrees: 0 is the south, 90 the west. Without it the camera finds the clearest one.</summary>
    [Authored]
    public float From = float.NaN;

    /// <summary>How steeply the camera looks down, in degrees: 90 is straight from above. Without it the camera chooses.</summary>
    [Authored]
    public float Tilt = float.NaN;

    /// <summary>Whether the thing only waits for the pup, so that calls and gifts may begin meanwhile.</summary>
    public bool Waits { get; init; }

    /// <summary>Whether another shot differs so little that the camera can keep its side.</summary>
    internal bool ShowsSame(Shot other)
        => other is not null && LeavesPup == other.LeavesPup && Room == other.Room && From.Equals(other.From) && Tilt.Equals(other.Tilt) && Keeps.SequenceEqual(other.Keeps);
}
