using System;

namespace Engine.Sound;

/// <summary>
/// Takes the high pitches out of a sound, 12 dB an octave: Zavalishin's state variable filter, whose border may move while it plays.
/// </summary>
internal struct LowPassFilter
{
    private Ear _left;
    private Ear _right;

    private struct Ear
    {
        private float _first;
        private float _second;

        public float Next(float sample, float slope, float damping)
        {
            var band = (_first + (slope * (sample - _second))) / (1 + (slope * (slope + damping)));
            var low = _second + (slope * band);
            _first = (2 * band) - _first;
            _second = (2 * low) - _second;
            return low;
        }
    }

    /// <summary>Samples are left and right in turn.</summary>
    public void Dampen(Span<float> block, float hertz, float resonance)
    {
        var slope = MathF.Tan(MathF.PI * Math.Clamp(hertz, 10, 0.49f * Mixer.Frequency) / Mixer.Frequency);
        var damping = MathF.Sqrt(2) / MathF.Max(resonance, 1);
        for (var i = 0; i < block.Length; i += 2)
        {
            block[i] = _left.Next(block[i], slope, damping);
            block[i + 1] = _right.Next(block[i + 1], slope, damping);
        }
    }
}
