using System;
using Engine.Numbers;

namespace Roded.Types;

/// <summary>A range of whole numbers to draw from or to move through.</summary>
[Serializable]
public struct MinMaxInt(int min, int max)
{
    public int Min = min;
    public int Max = max;

    public readonly void Deconstruct(out int min, out int max) => (min, max) = (Min, Max);

    /// <summary>The end excluded, unless it is the start too.</summary>
    public readonly int GetRandomValue() => SharedRandom.Range(Min, Max);

    public readonly float Lerp(float ratio) => Maths.Lerp(Min, Max, ratio);
}
