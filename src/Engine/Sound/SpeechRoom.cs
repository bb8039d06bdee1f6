using System;

namespace Engine.Sound;

/// <summary>
/// Makes room for speech: while somebody speaks, everything else is softer, and loud sounds are pressed down until they no longer
/// cover the words. Only the pitches count that small loudspeakers play and that make words clear.
/// </summary>
internal sealed class SpeechRoom
{
    /// <summary>The part of its loudness that a soft sound keeps.</summary>
    private const float Step = 0.5f;

    /// <summary>The power that all other sounds may have together beside speech of full loudness: 17 dB below it.</summary>
    private const float Allowed = 0.0002f;

    private const float Least = 0.05f;

    // The state of the filters, kept from block to block.
    private Ear _left;
    private Ear _right;
    private float _power;
    private float _gain = 1;

    private struct Ear
    {
        private float _slow;
        private float _fast;

        // Lets the pitches between 500 and 5000 Hz through, with gentle slopes.
        public float Next(float sample)
        {
            _slow += (sample - _slow) * 0.063f;
            _fast += (sample - _slow - _fast) * 0.48f;
            return _fast;
        }
    }

    /// <param name="words">How loud the speech is; 0 when nobody speaks.</param>
    /// <param name="others">All other sounds, left and right in turn.</param>
    public void Make(float words, Span<float> others)
    {
        var sum = 0f;
        for (var i = 0; i < others.Length; i += 2)
        {
            var left = _left.Next(others[i]);
            var right = _right.Next(others[i + 1]);
            sum += (left * left + right * right) / 2;
        }
        var seconds = (float)others.Length / 2 / Mixer.Frequency;
        var now = sum / (others.Length / 2);
        // A short tap is over before it can cover a word, so the power rises slowly enough to let it through.
        _power += (now - _power) * MathF.Min(1, seconds / (now > _power ? 0.012f : 0.3f));
        var wanted = words <= 0 ? 1 : Math.Clamp(MathF.Sqrt(Allowed * words * words / MathF.Max(_power, 1e-9f)), Least, Step);
        // Everything gets softer quickly, so that the first word is heard, and louder slowly, as another sentence may follow.
        var next = wanted < _gain ? MathF.Max(wanted, _gain - seconds / 0.06f) : MathF.Min(wanted, _gain + seconds / 1.5f);
        for (var i = 0; i < others.Length; i++)
        {
            others[i] *= _gain + (next - _gain) * i / others.Length;
        }
        _gain = next;
    }

    public void Reset() => (_left, _right, _power, _gain) = (default, default, 0, 1);
}
