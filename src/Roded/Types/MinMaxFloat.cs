using System;
using Engine.Numbers;

namespace Roded.Types;

/// <summary>A range to draw from or to move through.</summary>
[Serializable]
public struct MinMaxFloat(float min, float max)
{
    public float Min = min;
    public float Max = max;

    public readonly void Deconstruct(out float min, out float max) => (min, max) = (Min, Max);

    /// <summary>Both ends included.</summary>
    public readonly float GetRandomValue() => SharedRandom.Range(Min, Max);

    public readonly float Lerp(float ratio) => Maths.Lerp(Min, Max, ratio);
}
