using System;
using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Services;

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
        var duration = (float)director.Duration;
        var time = (float)director.Time + deltaTime;
        if (loop && duration > 0)
        {
            // The end and the start are shown too, so that nothing is left out that the timeline calls there.
            if (time >= duration && !(Show(director, duration) && Show(director, 0)))
            {
                return director.IsPlaying;
            }
            time = MathFunctionsUtility.Modulo(time, duration);
        }
        time = MathF.Min(time, duration);
        if (!Show(director, time))
        {
            return director.IsPlaying;
        }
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

    /// <summary>Shows how it looks at a part of its way, from 0 to 1.</summary>
    public static void Scrub(TimelinePlayer director, float ratio)
    {
        if (Alive(director))
        {
            director.Time = director.Duration * ratio;
            director.Evaluate();
        }
    }

    /// <summary>Lets the first track of that name move something.</summary>
    public static void Bind(TimelinePlayer director, string trackName, EngineObject objectToBind)
    {
        if (FindTrack(director, trackName) is { } track)
        {
            director.Bind(track, objectToBind);
        }
    }

    /// <summary>Lets a timeline choose what the town's camera shows, or leaves that to the game.</summary>
    /// <param name="clear">Takes the camera away from it again.</param>
    public static void BindCameraBrain(TimelinePlayer director, bool clear)
    {
        if (!Alive(director) || !Alive(director.Asset) || IfAlive(Locator.Get<SandboxCameraService>())?.CameraBrain is not { } brain)
        {
            return;
        }
        foreach (var track in director.Asset.Tracks)
        {
            if (track is CameraTrack)
            {
                director.Bind(track, clear ? null : brain);
            }
        }
    }

    /// <summary>Gives all shots of a name, on the first track of a name, their camera.</summary>
    public static void BindVirtualCamera(TimelinePlayer director, string trackName, string virtualCameraName, VirtualCamera cameraToBind)
    {
        if (FindTrack(director, trackName) is not CameraTrack track)
        {
            return;
        }
        foreach (var shot in track.Clips)
        {
            if (shot.Name == virtualCameraName)
            {
                director.SetReference(shot.Camera.Length > 0 ? shot.Camera : shot.Name, cameraToBind);
            }
        }
    }

    // False when one of its own calls has ended it or begun another.
    private static bool Show(TimelinePlayer director, float time)
    {
        director.Time = time;
        director.Evaluate();
        return director.IsPlaying && director.Time == time;
    }

    private static TimelineTrack FindTrack(TimelinePlayer director, string name) => IfAlive(director.Asset)?.FindTrack(name);
}
