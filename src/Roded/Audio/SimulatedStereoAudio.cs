using System;
using Engine.Objects;
using Engine.Sound;

namespace Roded.Audio;

/// <summary>Makes a single-channel sound wide: the right ear hears it a moment later.</summary>
public sealed class SimulatedStereoAudio : SceneComponent
{
    [Authored]
    private bool _isEnabled = true;

    // The samples that the right ear hears a little later. Only the mixing thread uses them.
    private float[] _buffer;
    private int _place;

    public bool IsEnabled
    {
        get => _isEnabled;
        set => _isEnabled = value;
    }

    protected override void OnCreated() => GetComponent<SoundSource>().BlockFilter = Widen;

    // The right ear hears everything later, by the length of the first block.
    private void Widen(Span<float> block, int channels)
    {
        if (!_isEnabled)
        {
            return;
        }
        if (_buffer is null)
        {
            _buffer = new float[block.Length / 2];
            for (var i = 0; i < _buffer.Length; i++)
            {
                _buffer[i] = block[(2 * i) + 1];
            }
            return;
        }
        for (var i = 1; i < block.Length; i += 2)
        {
            (block[i], _buffer[_place]) = (_buffer[_place], block[i]);
            _place = (_place + 1) % _buffer.Length;
        }
    }
}
