using Engine.Numbers;
using Engine.Objects;

namespace Engine.Paths;

/// <summary>Moves and turns its object over the ground, around corners and others. Switched off, it leaves the place to code.</summary>
public sealed class PathAgent : SceneComponent
{
    [Authored]
    public float Speed { get; set; } = 3.5f;

    [Authored]
    public float Acceleration { get; set; } = 20;

    [Authored]
    public float StoppingDistance { get; set; }

    [Authored]
    public bool BrakesAtEnd { get; set; } = true;

    [Authored]
    public float Radius { get; set; } = 0.4f;

    /// <summary>Those with a lower number are given way.</summary>
    [Authored]
    public int AvoidancePriority { get; set; } = 50;

    /// <summary>Outlives being switched off and on.</summary>
    public bool IsStopped { get; set; }

    public Vector3 Velocity { get; set; }
    public bool IsOnGround => false;
    public bool HasPath => false;
    public bool IsPathPending => false;
    public float RemainingDistance => 0;

    /// <summary>False when no way leads anywhere near it.</summary>
    public bool SetDestination(Vector3 destination) => false;

    public void ResetPath()
    {
    }

    /// <summary>Puts it somewhere else without a way between.</summary>
    public bool Warp(Vector3 position) => false;
}
