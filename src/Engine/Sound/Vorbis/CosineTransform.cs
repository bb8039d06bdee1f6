using System;
using System.Numerics;

namespace Engine.Sound.Vorbis;

/// <summary>Turns a spectrum into a wave: a cosine transform of the fourth kind, by a Fourier transform of half its length.</summary>
internal sealed class CosineTransform
{
    private readonly Complex[] _turns;
    private readonly Complex[] _roots;
    private readonly int[] _order;

    /// <param name="length">A power of two.</param>
    public CosineTransform(int length)
    {
        var half = length / 2;
        _turns = new Complex[half];
        _roots = new Complex[half / 2];
        _order = new int[half];
        for (var i = 0; i < half; i++)
        {
            _turns[i] = Complex.FromPolarCoordinates(1, -Math.PI * (i + 0.125) / length);
            // The same bits from behind, with the lowest of the half before in front.
            _order[i] = (_order[i / 2] / 2) + (i % 2 * half / 2);
        }
        for (var i = 0; i < _roots.Length; i++)
        {
            _roots[i] = Complex.FromPolarCoordinates(1, -2 * Math.PI * i / half);
        }
    }

    /// <param name="work">Room for half as many numbers.</param>
    public void Run(Span<float> values, Span<Complex> work)
    {
        var half = _turns.Length;
        for (var i = 0; i < half; i++)
        {
            work[_order[i]] = new Complex(values[2 * i], values[^((2 * i) + 1)]) * _turns[i];
        }
        for (var size = 1; size < half; size *= 2)
        {
            var stride = half / 2 / size;
            for (var start = 0; start < half; start += 2 * size)
            {
                for (var i = 0; i < size; i++)
                {
                    ref var low = ref work[start + i];
                    ref var high = ref work[start + i + size];
                    var turned = high * _roots[i * stride];
                    (low, high) = (low + turned, low - turned);
                }
            }
        }
        for (var i = 0; i < half; i++)
        {
            var value = work[i] * _turns[i];
            values[2 * i] = (float)value.Real;
            values[^((2 * i) + 1)] = (float)-value.Imaginary;
        }
    }
}
