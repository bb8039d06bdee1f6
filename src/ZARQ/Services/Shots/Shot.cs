using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;

namespace ZARQ.Shots;

/// <summary>
/// What the town's shared camera shows. All of it stays in the part of the picture that no control covers, as near as it fits.
/// <list type="bullet">
/// <item>A thing that is touched says nothing: it is shown with the pup until it rests again.</item>
/// <item>What else must be seen meanwhile, from where and how near, a <see cref="WorldObjects.ShotBehaviour"/> in its state says.</item>
/// <item>Rides and games take one themselves: <c>cameras.Spotlight.Shots.Take(this, new Shot { Keeps = [ball, goal] })</c>, and give it back.</item>
/// <item>Several at once: the newest counts. A <see cref="Zones.CameraZone"/> that is on goes before them all.</item>
/// </list>
/// </summary>
[Serializable]
public sealed class Shot
{
    /// <summary>All that can be seen of these, however it grows, leaps or flies.</summary>
    [Authored]
    public List<Transform> Keeps = [];

    /// <summary>Without the pup: for what leaves it behind.</summary>
    [Authored]
    public bool LeavesPup;

    /// <summary>In metres around all of it. Below 0 the camera comes nearer.</summary>
    [Authored]
    public float Room = 0.3f;

    /// <summary>The side that it is seen from, in degrees: 0 is the south, 90 the west. Without it the camera finds the clearest one.</summary>
    [Authored]
    public float From = float.NaN;

    /// <summary>From how high up, in degrees: 90 is straight from above. Without it the camera chooses.</summary>
    [Authored]
    public float Tilt = float.NaN;

    /// <summary>Nothing happens in it until the pup comes again: whatever else is due may begin.</summary>
    public bool Waits { get; init; }

    /// <summary>Whoever goes over from one to the other need not look for another side.</summary>
    internal bool ShowsSame(Shot other)
        => other is not null && LeavesPup == other.LeavesPup && Room == other.Room && From.Equals(other.From) && Tilt.Equals(other.Tilt) && Keeps.SequenceEqual(other.Keeps);
}
