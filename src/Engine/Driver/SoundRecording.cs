using System;
using System.Buffers.Binary;
using System.IO;
using Engine.Sound;

namespace Engine.Driver;

/// <summary>Records the sound of the game in a WAV file until it is disposed.</summary>
internal sealed class SoundRecording : IDisposable
{
    private const int HeaderLength = 44;

    private readonly BinaryWriter _file;

    /// <param name="part">"speech" or "music" for that alone; "apart" for speech on the left and all else on the right; nothing for all.</param>
    public SoundRecording(string path, string? part)
    {
        Mixer.Soloists = part switch
        {
            null or "apart" => null,
            "speech" => static source => source.IsSpeech,
            "music" => static source => source.IsMusic,
            _ => throw new DriverException($"there is speech, music and apart, but no {part}"),
        };
        Mixer.IsSpeechApart = part == "apart";
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        _file = new BinaryWriter(File.Create(path));
        _file.Write(new byte[HeaderLength]);
        Mixer.Heard = Write;
    }

    public void Dispose()
    {
        (Mixer.Heard, Mixer.Soloists, Mixer.IsSpeechApart) = (null, null, false);
        // The header contains the length, so it is written last.
        var length = (int)_file.BaseStream.Length - HeaderLength;
        _file.Seek(0, SeekOrigin.Begin);
        _file.Write("RIFF"u8);
        _file.Write(length + HeaderLength - 8);
        _file.Write("WAVEfmt "u8);
        _file.Write(16);
        _file.Write((short)1);
        _file.Write((short)2);
        _file.Write(Mixer.Frequency);
        _file.Write(Mixer.Frequency * 4);
        _file.Write((short)4);
        _file.Write((short)16);
        _file.Write("data"u8);
        _file.Write(length);
        _file.Dispose();
    }

    /// <summary>Writes the samples as 16-bit numbers.</summary>
    public static void WriteSamples(Stream into, ReadOnlySpan<float> samples)
    {
        Span<byte> number = stackalloc byte[2];
        foreach (var sample in samples)
        {
            BinaryPrimitives.WriteInt16LittleEndian(number, (short)(Math.Clamp(sample, -1, 1) * short.MaxValue));
            into.Write(number);
        }
    }

    private void Write(ReadOnlyMemory<float> block) => WriteSamples(_file.BaseStream, block.Span);
}
