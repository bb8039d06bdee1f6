using System;
using System.IO;
using Engine.Drawing;
using Engine.Films;
using Engine.Sound;
using SkiaSharp;

namespace Engine.Driver;

/// <summary>Films the running game with its sound, in such a high quality that the film can be compressed again.</summary>
internal sealed class FilmRecording : IDisposable
{
    /// <summary>Every third frame of a steered game.</summary>
    public const int PicturesPerSecond = 20;

    private const int Quality = 95;

    private readonly FilmWriter _file;
    private readonly FilmTrack _pictures = new() { Codec = FilmTrack.Pictures, Width = Device.Window.Width, Height = Device.Window.Height, BlockLength = 1.0 / PicturesPerSecond };
    private readonly FilmTrack _sound = new() { Codec = FilmTrack.PlainSound, Channels = 2, Frequency = Mixer.Frequency, BlockLength = 1.0 / PicturesPerSecond };
    private readonly MemoryStream _heard = new();
    private double _time;
    private int _count;

    /// <param name="isSpeechless">Leaves out all spoken lines, so that the film fits all languages.</param>
    public FilmRecording(string path, bool isSpeechless)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        _file = new FilmWriter(File.Create(path), [_pictures, _sound]);
        Mixer.Soloists = isSpeechless ? static source => !source.IsSpeech : null;
        Mixer.Heard = Hear;
    }

    /// <summary>Tells it that a frame has passed.</summary>
    public void Pass(float time)
    {
        // Lengths of frames don't add up exactly.
        if ((_time += time) > ((double)_count / PicturesPerSecond) + 1e-3)
        {
            WriteSound();
            Take();
        }
    }

    public void Dispose()
    {
        (Mixer.Heard, Mixer.Soloists) = (null, null);
        WriteSound();
        _file.Dispose();
    }

    private void Take()
    {
        using var bitmap = PictureFile.ToBitmap(Still.Take(), isSolid: true);
        using var packed = bitmap.Encode(SKEncodedImageFormat.Jpeg, Quality);
        _file.Add(_pictures, (double)_count++ / PicturesPerSecond, packed.AsSpan());
    }

    private void Hear(ReadOnlyMemory<float> block) => SoundRecording.WriteSamples(_heard, block.Span);

    private void WriteSound()
    {
        if (_heard.Length > 0)
        {
            _file.Add(_sound, Math.Max(0, _count - 1.0) / PicturesPerSecond, _heard.GetBuffer().AsSpan(0, (int)_heard.Length));
            _heard.SetLength(0);
        }
    }
}
