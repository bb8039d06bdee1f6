using System;
using System.IO;
using System.Linq;

namespace ContentTool.Sounds;

/// <summary>Speaks sentences with the voices of programs of the system.</summary>
internal static class Synthesizer
{
    /// <summary>The voices of pico2wave, which are called by their languages. All other names are voices of flite.</summary>
    private static readonly string[] s_picoVoices = ["en-GB", "en-US", "fr-FR"];

    public static float[] Speak(string voice, string text)
    {
        var path = Path.GetTempFileName();
        var wave = path + ".wav";
        try
        {
            Programs.End(Array.IndexOf(s_picoVoices, voice) >= 0
                ? Programs.Start("pico2wave", "libttspico-utils (non-free)", ["-l", voice, "-w", wave, text])
                : Programs.Start("flite", "flite", ["-voice", voice, "-t", text, "-o", wave]));
            return Read(File.ReadAllBytes(wave));
        }
        finally
        {
            File.Delete(path);
            File.Delete(wave);
        }
    }

    // Reads a file without the silence at both ends.
    private static float[] Read(byte[] file)
    {
        const int head = 44;
        var rate = BitConverter.ToInt32(file, 24);
        var spoken = Enumerable.Range(0, (file.Length - head) / 2).Select(i => BitConverter.ToInt16(file, head + i * 2) / (float)short.MaxValue).ToArray();
        var first = Math.Max(0, Array.FindIndex(spoken, static sample => Math.Abs(sample) > 0.006f) - rate / 20);
        var last = Math.Min(spoken.Length, Array.FindLastIndex(spoken, static sample => Math.Abs(sample) > 0.003f) + rate / 10);
        return Resample(spoken[first..Math.Max(first + 1, last)], rate / (double)Tape.Rate);
    }

    /// <summary>Plays a sound faster and higher when the step is above 1.</summary>
    public static float[] Resample(float[] sound, double step)
    {
        var result = new float[(int)(sound.Length / step)];
        for (var i = 0; i < result.Length; i++)
        {
            result[i] = At(sound, i * step);
        }
        return result;
    }

    // The value between two samples, from the eight on each side.
    private static float At(float[] samples, double place)
    {
        const int reach = 8;
        var middle = (int)place;
        var sum = 0.0;
        for (var i = Math.Max(0, middle - reach + 1); i <= Math.Min(samples.Length - 1, middle + reach); i++)
        {
            var away = place - i;
            var wave = Math.Abs(away) < 1e-9 ? 1 : Math.Sin(Math.PI * away) / (Math.PI * away);
            sum += samples[i] * wave * (0.5 + 0.5 * Math.Cos(Math.PI * away / reach));
        }
        return (float)sum;
    }
}
