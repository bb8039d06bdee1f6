using Engine;
using Engine.Numbers;
using Engine.Objects;
using Roded.Pausing;

namespace Roded.Gameplay.Tracks;

/// <summary>Goes along a path once, at one speed, and stays at its end.</summary>
public sealed class BezierPathObject : SceneComponent
{
    /// <summary>In metres a second.</summary>
    public float Velocity = 0.5f;

    /// <summary>The object turns to the place on the path this many metres ahead; with 0 it never turns.</summary>
    public float LookAtDistance;

    public TrackPath Path;

    /// <summary>The distance from the start of the path, in metres.</summary>
    public float CurrentDistance;

    protected override void OnFrame()
    {
        if (!Alive(Path) || Path.Length <= 0 || PauseManager.Existing is { IsPaused: true })
        {
            return;
        }
        CurrentDistance += Velocity * Clock.Delta;
        var ratio = Maths.Clamp01(CurrentDistance / Path.Length);
        Transform.Position = Path.GetPointOnPath(ratio);
        var ahead = (CurrentDistance + LookAtDistance) / Path.Length;
        if (LookAtDistance > 0 && ahead < 1)
        {
            Transform.Rotation = Quaternion.Look(Path.GetPointOnPath(ahead) - Transform.Position, Path.GetUp(ratio).Normalized);
        }
    }
}
