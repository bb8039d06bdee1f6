using Roded.Types;

namespace Roded.Extensions;

/// <summary>Questions to ranges.</summary>
public static class MinMaxExtensions
{
    /// <summary>Both ends count as within.</summary>
    public static bool IsWithinRange(this MinMaxInt range, int value) => range.Min <= value && value <= range.Max;

    /// <inheritdoc cref="IsWithinRange(MinMaxInt, int)"/>
    public static bool IsWithinRange(this MinMaxFloat range, float value) => range.Min <= value && value <= range.Max;
}
