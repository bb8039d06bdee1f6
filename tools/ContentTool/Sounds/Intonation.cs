using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace ContentTool.Sounds;

/// <summary>
/// Gives speech another melody and another tempo, and leaves the words as they are: it is cut into single swings of the
/// voice, which are laid down again nearer to each other or further apart.
/// </summary>
internal sealed class Intonation
{
    private const int Step = Tape.Rate / 200;

    // The pitch is looked for in every fourth sample only, which is faster.
    private const int Coarse = 4;
    private const int Shortest = Tape.Rate / Coarse / 420;
    private const int Longest = Tape.Rate / Coarse / 62;

    private readonly float[] _sound;

    // For each step, how long a swing of the voice lasts in samples; 0 for sounds without a voice, such as "s".
    private readonly double[] _periods;
    private readonly List<int> _swings = [];

    public Intonation(float[] sound)
    {
        _sound = sound;
        _periods = FindPeriods(sound);
        var voiced = _periods.Where(static period => period > 0).Order().ToArray();
        Hertz = voiced.Length > 0 ? Tape.Rate / voiced[voiced.Length / 2] : 150;
        FindSwings();
    }

    /// <summary>The middle pitch of the voice.</summary>
    public double Hertz { get; }

    /// <param name="hertz">The new middle pitch.</param>
    /// <param name="lively">How far the voice goes up and down, compared with before.</param>
    /// <param name="tempo">Above 1 the speech is faster.</param>
    /// <param name="wobble">Semitones by which the voice trembles.</param>
    /// <param name="rough">From 0, smooth, to 1, a growl.</param>
    public float[] Change(double hertz, double lively, double tempo, double wobble, double rough)
    {
        var result = new float[(int)(_sound.Length / tempo) + Tape.Rate / 20];
        var random = new Random(1);
        var (at, count) = ((double)_swings[0] / tempo, 0);
        for (var swing = 0; at * tempo < _sound.Length; count++)
        {
            while (swing + 1 < _swings.Count && Math.Abs(_swings[swing + 1] - at * tempo) <= Math.Abs(_swings[swing] - at * tempo))
            {
                swing++;
            }
            var voice = PeriodAt(_swings[swing]);
            var old = voice > 0 ? voice : Step;
            var next = (double)Step;
            var loud = 1.0;
            if (voice > 0)
            {
                var wanted = hertz * Math.Pow(Tape.Rate / voice / Hertz, lively);
                wanted *= Math.Pow(2, wobble / 12 * Math.Sin(2 * Math.PI * 5.6 * at / Tape.Rate) + rough * 0.06 * (random.NextDouble() - 0.5));
                // The exact distance to the next swing: with the average one, high pitches would smear.
                var own = swing + 1 < _swings.Count && PeriodAt(_swings[swing + 1]) > 0 ? _swings[swing + 1] - _swings[swing] : voice;
                next = own * Tape.Rate / voice / Math.Clamp(wanted, 45, 600);
                // Swings that lie nearer to each other are louder together, so each is made softer.
                loud = Math.Sqrt(next / old) * (count % 2 == 0 ? 1 : 1 - 0.75 * rough);
            }
            Lay(result, _swings[swing], (int)Math.Round(at), (int)old, (float)loud);
            at += next;
        }
        return result;
    }

    private void Lay(float[] into, int from, int at, int reach, float loud)
    {
        for (var i = -reach; i < reach; i++)
        {
            if (from + i >= 0 && from + i < _sound.Length && at + i >= 0 && at + i < into.Length)
            {
                into[at + i] += _sound[from + i] * loud * (0.5f + 0.5f * MathF.Cos(MathF.PI * i / reach));
            }
        }
    }

    private double PeriodAt(int sample) => _periods[Math.Min(sample / Step, _periods.Length - 1)];

    // Finds the loudest moment of each swing, or one moment in each step without a voice.
    private void FindSwings()
    {
        var soft = _sound.ToArray();
        Filter.LowPass(900).Run(soft);
        var sign = soft.Max() >= -soft.Min() ? 1 : -1;
        var wasVoice = false;
        for (var at = 0; at < _sound.Length;)
        {
            var period = PeriodAt(at);
            if (period > 0)
            {
                var reach = (int)(period * (wasVoice ? 0.2 : 0.5));
                var best = at;
                for (var i = Math.Max(0, at - reach); i < Math.Min(soft.Length, at + reach); i++)
                {
                    best = soft[i] * sign > soft[best] * sign ? i : best;
                }
                at = _swings.Count > 0 ? Math.Max(best, _swings[^1] + 40) : best;
            }
            wasVoice = period > 0;
            _swings.Add(at);
            at += period > 0 ? (int)period : Step;
        }
    }

    private static double[] FindPeriods(float[] sound)
    {
        var soft = sound.ToArray();
        Filter.LowPass(1000).Run(soft);
        var coarse = Enumerable.Range(0, soft.Length / Coarse).Select(i => soft[i * Coarse]).ToArray();
        var loudest = coarse.Max(Math.Abs);
        var periods = new double[sound.Length / Step + 1];
        for (var i = 0; i < periods.Length; i++)
        {
            periods[i] = FindPeriod(coarse, i * Step / Coarse - Longest, loudest * 0.04f) * Coarse;
        }
        // Single steps that differ from their neighbours are mistakes.
        return [.. periods.Select((_, i) =>
        {
            var around = periods[Math.Max(0, i - 2)..Math.Min(periods.Length, i + 3)].Order().ToArray();
            return around[around.Length / 2];
        })];
    }

    // Finds after how many samples the sound repeats itself, with fractions; 0 when it doesn't.
    private static double FindPeriod(float[] sound, int first, float softest)
    {
        first = Math.Max(0, first);
        var length = Math.Min(2 * Longest, sound.Length - first - Longest);
        if (length < Longest)
        {
            return 0;
        }
        var alike = new double[Longest + 1];
        var part = sound.AsSpan(first, length);
        var (best, own) = (0, (double)Product(part, part));
        if (Math.Sqrt(own / length) < softest)
        {
            return 0;
        }
        for (var lag = Shortest - 1; lag <= Longest; lag++)
        {
            var later = sound.AsSpan(first + lag, length);
            var (both, other) = (Product(part, later), Product(later, later) + 1e-9);
            // A sound that repeats itself also does so after twice the time, so shorter periods are preferred.
            alike[lag] = both / Math.Sqrt(own * other) - 0.12 * lag / Longest;
            best = lag >= Shortest && lag < Longest && (best == 0 || alike[lag] > alike[best]) ? lag : best;
        }
        if (alike[best] < 0.45)
        {
            return 0;
        }
        var (before, after) = (alike[best - 1], alike[best + 1]);
        var bend = before - 2 * alike[best] + after;
        return best + (bend < 0 ? Math.Clamp(0.5 * (before - after) / bend, -0.5, 0.5) : 0);
    }

    // The sum of the products of all pairs.
    private static float Product(ReadOnlySpan<float> one, ReadOnlySpan<float> other)
    {
        var sum = Vector<float>.Zero;
        var i = 0;
        for (; i <= one.Length - Vector<float>.Count; i += Vector<float>.Count)
        {
            sum += new Vector<float>(one[i..]) * new Vector<float>(other[i..]);
        }
        var result = Vector.Sum(sum);
        for (; i < one.Length; i++)
        {
            result += one[i] * other[i];
        }
        return result;
    }
}
