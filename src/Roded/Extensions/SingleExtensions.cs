using System;
using System.Collections.Generic;

namespace Roded.Extensions;

/// <summary>Rounds numbers to multiples of others.</summary>
public static class SingleExtensions
{
    /// <summary>Halves go away from zero.</summary>
    public static float ToNearestMultiple(this float self, float factor)
        => MathF.Round(self / factor, MidpointRounding.AwayFromZero) * factor;

    /// <summary>The power of a base whose exponent is nearest.</summary>
    public static float ToNearestPower(this float self, float @base)
    {
        if (self <= 0)
        {
            throw new ArgumentOutOfRangeException(nameof(self));
        }
        if (@base <= 1)
        {
            throw new ArgumentOutOfRangeException(nameof(@base));
        }
        var exponent = (float)Math.Log(self, @base);
        return MathF.Pow(@base, MathF.Round(exponent, MidpointRounding.ToEven));
    }

    /// <summary>The nearest candidate, the earlier one when two are as near; the value itself when there are none.</summary>
    public static float ToNearestValue(this float self, IEnumerable<float> values)
    {
        ArgumentNullException.ThrowIfNull(values);
        float nearest = self, distance = float.MaxValue;
        foreach (var value in values)
        {
            if (MathF.Abs(self - value) < distance)
            {
                nearest = value;
                distance = MathF.Abs(self - value);
            }
        }
        return nearest;
    }
}
