using System;
using Engine.Motion;

namespace ZARQ.Utilities;

/// <summary>Moves timelines by hand, so that they stand still with the game, and binds things of the scene to their tracks.</summary>
public static class TimelineUtility
{
    /// <summary>Moves a playing timeline on and shows it there. False when it has ended or does not play.</summary>
    /// <param name="hold">At the end it goes on playing its last picture instead of stopping.</param>
    public static bool AdvanceTimeline(TimelinePlayer director, float deltaTime, bool loop = false, bool hold = false)
    {
        if (!Alive(director) || !director.IsPlaying)
        {
            return false;
        }
        var duration = Alive(director.Asset) ? director.Asset.Duration : 0;
        var time = (float)director.Time + deltaTime;
        time = loop && duration > 0 ? MathFunctionsUtility.Modulo(time, duration) : MathF.Min(time, duration);
        director.Time = time;
        director.Evaluate();
        if (loop || time != duration)
        {
            return true;
        }
        if (!hold)
        {
            director.Stop();
        }
        return false;
    }
}
