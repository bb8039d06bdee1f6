using System;
using System.Collections.Generic;
using System.Linq;

namespace ContentTool.Sounds;

/// <summary>Gives spoken words another melody: finds each swing of the voice and sets them down closer or further apart.</summary>
internal sealed class Melody
{
    /// <summary>Of what the synthesizer speaks.</summary>
    public const int Rate = 16000;

    private const int Hop = Rate / 200;

    private readonly float[] _speech;

    // For each hop how many samples a swing takes; 0 where there is no voice, as in an s.
    private readonly double[] _swings;

    public Melody(float[] speech)
    {
        _speech = speech;
        var found = Enumerable.Range(0, speech.Length / Hop).Select(FindSwing).ToArray();
        // The middle one of five neighbours is right even where one of them is an octave off.
        _swings = [.. found.Select((swing, i) => swing == 0 ? 0 : Middle(found[Math.Max(0, i - 2)..Math.Min(found.Length, i + 3)]))];
    }

    /// <summary>How high the voice is in the mean, in Hertz.</summary>
    public double Height => _swings.Any(static swing => swing > 0)
        ? Rate / Math.Exp(_swings.Where(static swing => swing > 0).Average(Math.Log)) : 0;

    /// <summary>The sample up to which the voice is heard.</summary>
    public int LastVoice => (Array.FindLastIndex(_swings, static swing => swing > 0) + 1) * Hop;

    /// <param name="bend">The pitch wanted at a sample where it was another, in Hertz.</param>
    public float[] Sing(Func<int, double, double> bend)
    {
        var marks = Marks();
        var result = new float[_speech.Length];
        var weights = new float[_speech.Length];
        var mark = 0;
        for (double place = marks[0].At; place < _speech.Length;)
        {
            while (mark + 1 < marks.Count && Math.Abs(marks[mark + 1].At - place) <= Math.Abs(marks[mark].At - place))
            {
                mark++;
            }
            var (at, swing, isVoice) = marks[mark];
            for (var i = -(int)swing; i <= (int)swing; i++)
            {
                var to = (int)place + i;
                if (to >= 0 && to < result.Length && at + i >= 0 && at + i < _speech.Length)
                {
                    var weight = 0.5f + 0.5f * MathF.Cos(MathF.PI * i / (float)swing);
                    result[to] += _speech[at + i] * weight;
                    weights[to] += weight;
                }
            }
            place += isVoice ? Rate / bend((int)place, Smooth(at)) : swing;
        }
        for (var i = 0; i < result.Length; i++)
        {
            result[i] /= MathF.Max(weights[i], 0.5f);
        }
        return result;
    }

    /// <summary>The pitch around a sample, without its small shakes.</summary>
    private double Smooth(int at)
    {
        var hop = at / Hop;
        var near = _swings[Math.Max(0, hop - 6)..Math.Min(_swings.Length, hop + 7)].Where(static swing => swing > 0).ToArray();
        return near.Length > 0 ? Rate / near.Average() : Height;
    }

    private double FindSwing(int hop)
    {
        const int window = Rate / 32;
        const int shortest = Rate / 400;
        const int longest = Rate / 70;
        var at = hop * Hop - window / 2;
        if (at < 0 || at + window + longest >= _speech.Length)
        {
            return 0;
        }
        var here = _speech.AsSpan(at, window);
        var power = Dot(here, here);
        if (power < window * 1e-4)
        {
            return 0;
        }
        // How much it is like itself so many samples later.
        var likeness = new double[longest + 1];
        for (var lag = shortest; lag <= longest; lag++)
        {
            var later = _speech.AsSpan(at + lag, window);
            likeness[lag] = Dot(here, later) / Math.Sqrt(power * Dot(later, later) + 1e-9);
        }
        var best = likeness.Max();
        for (var lag = shortest + 1; best > 0.6 && lag < longest; lag++)
        {
            if (likeness[lag] > 0.87 * best && likeness[lag] >= likeness[lag - 1] && likeness[lag] >= likeness[lag + 1])
            {
                return lag;
            }
        }
        return 0;
    }

    private List<(int At, double Swing, bool IsVoice)> Marks()
    {
        // The slow swing of the voice, without the mouth's own sound.
        var slow = _speech.ToArray();
        var pass = Filter.LowPass(600.0 * Tape.Rate / Rate);
        pass.Run(slow);
        var marks = new List<(int At, double Swing, bool IsVoice)>();
        for (var at = 0; at < _speech.Length;)
        {
            var swing = _swings[Math.Min(at / Hop, _swings.Length - 1)];
            if (swing == 0)
            {
                marks.Add((at, Hop, false));
                at += Hop;
                continue;
            }
            var goesOn = marks.Count > 0 && marks[^1].IsVoice;
            var from = goesOn ? marks[^1].At + (int)(swing * 0.75) : at;
            var to = Math.Min(_speech.Length - 1, from + (int)(swing * (goesOn ? 0.5 : 1)));
            var top = from;
            for (var i = from; i < to; i++)
            {
                top = slow[i] > slow[top] ? i : top;
            }
            marks.Add((top, swing, true));
            at = top + (int)(swing * 0.75);
        }
        return marks;
    }

    private static double Middle(double[] swings)
    {
        var voiced = swings.Where(static swing => swing > 0).Order().ToArray();
        return voiced[voiced.Length / 2];
    }

    private static double Dot(ReadOnlySpan<float> one, ReadOnlySpan<float> other)
    {
        var sum = 0.0;
        for (var i = 0; i < one.Length; i++)
        {
            sum += one[i] * other[i];
        }
        return sum;
    }
}
