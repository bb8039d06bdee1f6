using System;

namespace Roded.RodedNetwork.Extensions;

/// <summary>Shortens numbers for figures that are sent or shown.</summary>
public static class MathExtensions
{
    public const int PERCENTAGE = 100;

    public static double Truncate(double value) => Math.Truncate(value);

    /// <summary>Rounds, in spite of its name.</summary>
    public static float TruncateToTwoDecimals(float value) => (float)Math.Round((double)value, 2, MidpointRounding.AwayFromZero);

    public static float TruncateTwoDecimalsNoRounding(float value) => MathF.Truncate(PERCENTAGE * value) / PERCENTAGE;
}
