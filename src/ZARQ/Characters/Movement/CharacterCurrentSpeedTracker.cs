using System;

namespace ZARQ.Characters;

/// <summary>Follows how fast a pup goes, without jumps.</summary>
public sealed class CharacterCurrentSpeedTracker : IDisposable
{
    public const float DEFAULT_SPEED = 8;

    /// <summary>1 at the pup's usual speed and above.</summary>
    public float CurrentSpeedRatio => 0;

    public void Initialize(Character character)
    {
    }

    public void UpdateTracker(float deltaTime)
    {
    }

    public void Dispose()
    {
    }
}
