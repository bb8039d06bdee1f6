using System;
using Engine.Numbers;

namespace ZARQ.WorldObjects;

/// <summary>
/// How fast somebody taps, so that an opponent can keep up with a child of eight and doesn't run away from one of four.
/// </summary>
public sealed class TapPace
{
    /// <summary>The taps a second of a player who takes it easy.</summary>
    public const float EasyTaps = 3;

    // Seconds over which it evens out.
    private const float Memory = 0.5f;

    private const float Slowest = 0.5f;

    /// <summary>Taps in a second.</summary>
    public float Rate { get; private set; } = EasyTaps;

    public void Reset() => Rate = EasyTaps;

    public void OnTap() => Rate += 1 / Memory;

    public void Update(float deltaTime) => Rate -= Rate * Maths.Clamp01(deltaTime / Memory);

    /// <summary>The speed of an opponent, as a multiple of its usual one. At 0 it ignores the player's taps, at 1 it is as fast as the player.</summary>
    public float Follow(float closely) => MathF.Max(Slowest, Maths.Lerp(1, Rate / EasyTaps, closely));
}
