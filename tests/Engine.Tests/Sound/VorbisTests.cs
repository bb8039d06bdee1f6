using System;
using System.IO;
using Engine.Sound.Vorbis;

namespace Engine.Tests.Sound;

public sealed class VorbisTests
{
    private static readonly string s_path = Path.Combine(AppContext.BaseDirectory, "Sounds", "ZARQ_Jingle_ToTower.ogg");

    private readonly VorbisFile _file = new(File.ReadAllBytes(s_path));

    [Fact]
    public void It_hears_what_another_reader_hears_from_any_place_on()
    {
        using var other = new NVorbis.VorbisReader(s_path);
        var expected = new float[other.TotalSamples * other.Channels];
        for (var count = 0; count < expected.Length;)
        {
            count += other.ReadSamples(expected, count, expected.Length - count);
        }
        Assert.Equal((other.Channels, other.SampleRate, other.TotalSamples), (_file.Channels, _file.Frequency, _file.Samples));

        var reader = new VorbisReader(_file);
        foreach (var start in new[] { 0, 1, _file.Samples / 3, _file.Samples - 1, 0 })
        {
            reader.Seek(start);
            var at = start * _file.Channels;
            while (reader.Read() is { Count: > 0 } samples)
            {
                foreach (var sample in samples)
                {
                    Assert.Equal(expected[at++], sample, 1e-5f);
                }
            }
            Assert.Equal(expected.Length, at);
        }
    }

    [Fact]
    public void It_makes_no_garbage_while_it_plays()
    {
        var reader = new VorbisReader(_file);
        ReadAll();
        var before = GC.GetAllocatedBytesForCurrentThread();
        ReadAll();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void ReadAll()
        {
            reader.Seek(0);
            while (reader.Read().Count > 0)
            {
            }
        }
    }
}
