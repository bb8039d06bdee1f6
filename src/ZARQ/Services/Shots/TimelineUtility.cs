using System;
using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.Utilities;

/// <summary>Moves timelines by hand, so that they stand still while the game is paused, and binds things of the scene to their tracks.</summary>
public static class TimelineUtility
{
    /// <summary>Moves a playing timeline on and shows it there. False when it has ended or does not play.</summary>
    /// <param name="hold">Whether the timeline goes on showing its last picture instead of stopping.</param>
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
            // The end and the start are shown as well, so that no call of the timeline is left out.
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

    /// <summary>Shows a timeline at a part of its length, from 0 to 1.</summary>
    public static void Scrub(TimelinePlayer director, float ratio)
    {
        if (Alive(director))
        {
            director.Time = director.Duration * ratio;
            director.Evaluate();
        }
    }

    /// <summary>Binds an object to the first track of that name.</summary>
    public static void Bind(TimelinePlayer director, string trackName, EngineObject objectToBind)
    {
        if (FindTrack(director, trackName) is { } track)
        {
            director.Bind(track, objectToBind);
        }
    }

    /// <summary>Lets a timeline choose the camera of the town.</summary>
    /// <param name="clear">Whether to take the camera away from the timeline instead.</param>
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

    /// <summary>Binds a camera to all shots of a name on the first track of a name.</summary>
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

    // False when a call of the timeline has ended it or begun another.
    private static bool Show(TimelinePlayer director, float time)
    {
        director.Time = time;
        director.Evaluate();
        return director.IsPlaying && director.Time == time;
    }

    private static TimelineTrack FindTrack(TimelinePlayer director, string name) => IfAlive(director.Asset)?.FindTrack(name);
}
