using System;

namespace ContentTool.Sounds;

/// <summary>Takes away or lifts some of the pitches in a sound.</summary>
internal sealed class Filter(double b0, double b1, double b2, double a0, double a1, double a2)
{
    private readonly double _b0 = b0 / a0, _b1 = b1 / a0, _b2 = b2 / a0, _a1 = a1 / a0, _a2 = a2 / a0;
    private double _first;
    private double _second;

    public static Filter LowPass(double hertz, double sharp = 0.707) => Make(hertz, sharp, static (cos, alpha)
        => new((1 - cos) / 2, 1 - cos, (1 - cos) / 2, 1 + alpha, -2 * cos, 1 - alpha));

    public static Filter HighPass(double hertz, double sharp = 0.707) => Make(hertz, sharp, static (cos, alpha)
        => new((1 + cos) / 2, -1 - cos, (1 + cos) / 2, 1 + alpha, -2 * cos, 1 - alpha));

    /// <summary>Lets only the pitches around one through, and leaves that one as loud as it was.</summary>
    public static Filter Band(double hertz, double sharp) => Make(hertz, sharp, static (cos, alpha)
        => new(alpha, 0, -alpha, 1 + alpha, -2 * cos, 1 - alpha));

    /// <summary>Lifts the pitches around one by decibels, or lowers them.</summary>
    public static Filter Peak(double hertz, double sharp, double decibels)
    {
        var gain = Math.Pow(10, decibels / 40);
        return Make(hertz, sharp, (cos, alpha)
            => new(1 + alpha * gain, -2 * cos, 1 - alpha * gain, 1 + alpha / gain, -2 * cos, 1 - alpha / gain));
    }

    /// <summary>Lifts all pitches above one by decibels, or lowers them.</summary>
    public static Filter HighShelf(double hertz, double decibels)
    {
        var gain = Math.Pow(10, decibels / 40);
        return Make(hertz, 0.707, (cos, alpha) =>
        {
            var slope = 2 * Math.Sqrt(gain) * alpha;
            return new(gain * (gain + 1 + (gain - 1) * cos + slope), -2 * gain * (gain - 1 + (gain + 1) * cos), gain * (gain + 1 + (gain - 1) * cos - slope),
                gain + 1 - (gain - 1) * cos + slope, 2 * (gain - 1 - (gain + 1) * cos), gain + 1 - (gain - 1) * cos - slope);
        });
    }

    public float Next(double sample)
    {
        var result = _b0 * sample + _first;
        _first = _b1 * sample - _a1 * result + _second;
        _second = _b2 * sample - _a2 * result;
        return (float)result;
    }

    public void Run(Span<float> sound)
    {
        foreach (ref var sample in sound)
        {
            sample = Next(sample);
        }
    }

    private static Filter Make(double hertz, double sharp, Func<double, double, Filter> make)
    {
        var turn = 2 * Math.PI * Math.Clamp(hertz, 10, Tape.Rate * 0.47) / Tape.Rate;
        return make(Math.Cos(turn), Math.Sin(turn) / (2 * sharp));
    }
}

/// <summary>Lets only the pitches around one through. That one may change while it runs.</summary>
internal struct MovingBand
{
    private double _first;
    private double _second;

    public double Next(double sample, double hertz, double sharp)
    {
        var turn = Math.Tan(Math.PI * Math.Min(hertz, 18000) / Tape.Rate);
        var band = (_first + turn * (sample - _second)) / (1 + turn * (turn + 1 / sharp));
        var low = _second + turn * band;
        _first = 2 * band - _first;
        _second = 2 * low - _second;
        return band / sharp;
    }
}
