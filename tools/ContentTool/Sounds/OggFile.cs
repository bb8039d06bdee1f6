using System;
using System.ComponentModel;
using System.Diagnostics;
using System.IO;
using System.Security.Cryptography;
using System.Text;

namespace ContentTool.Sounds;

/// <summary>Writes sound files. Each holds a mark of the recipe that it was made from, so that nothing is made twice.</summary>
internal static class OggFile
{
    private const string Mark = "MADEFROM=";

    /// <summary>A short mark of the texts from which a file is made.</summary>
    public static string MarkOf(params ReadOnlySpan<string> texts)
        => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', texts))))[..16];

    public static bool IsMadeFrom(string path, string mark)
    {
        if (!File.Exists(path))
        {
            return false;
        }
        // The mark stands among the comments at the beginning.
        using var file = File.OpenRead(path);
        var head = new byte[1024];
        return head.AsSpan(0, file.ReadAtLeast(head, head.Length, false)).IndexOf(Encoding.ASCII.GetBytes(Mark + mark)) >= 0;
    }

    /// <param name="quality">From -1, the smallest file, to 10.</param>
    /// <param name="artist">The name of the speaker.</param>
    /// <param name="rate">Samples a second. Speech needs only half as many as music, as it has nothing above 12000 Hertz.</param>
    public static void Write(string path, Tape tape, bool isStereo, double quality, string mark, string artist = "", int rate = Tape.Rate)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        Maker.WriteWhole(path, file =>
        {
            var packer = Programs.Start("oggenc", "vorbis-tools", ["--quiet", "--serial", "1", "-q", FormattableString.Invariant($"{quality}"),
                "-c", Mark + mark, "-a", artist, .. rate == Tape.Rate ? (string[])[] : ["--resample", $"{rate}"], "-o", file, "-"]);
            WriteWave(packer.StandardInput.BaseStream, tape, isStereo);
            Programs.End(packer);
        });
    }

    private static void WriteWave(Stream stream, Tape tape, bool isStereo)
    {
        var channels = isStereo ? 2 : 1;
        var size = tape.Length * channels * 2;
        using var writer = new BinaryWriter(new BufferedStream(stream, 1 << 16));
        writer.Write("RIFF"u8);
        writer.Write(36 + size);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)channels);
        writer.Write(Tape.Rate);
        writer.Write(Tape.Rate * channels * 2);
        writer.Write((short)(channels * 2));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(size);
        for (var i = 0; i < tape.Length; i++)
        {
            if (isStereo)
            {
                Write(tape.Left[i]);
                Write(tape.Right[i]);
            }
            else
            {
                Write((tape.Left[i] + tape.Right[i]) / 2);
            }
        }

        void Write(float sample) => writer.Write((short)Math.Round(Math.Clamp(sample, -1, 1) * short.MaxValue));
    }
}

/// <summary>Thrown when the system lacks a program or what that needs. The recipe isn't to blame.</summary>
internal sealed class MissingProgramException(string message, Exception inner) : IOException(message, inner);

/// <summary>Runs the few programs of the system that sounds need.</summary>
internal static class Programs
{
    /// <param name="package">What Debian calls the package that has it.</param>
    public static Process Start(string name, string package, string[] words)
    {
        var start = new ProcessStartInfo(name, words)
        {
            RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true,
            StandardInputEncoding = new UTF8Encoding(false), StandardOutputEncoding = Encoding.UTF8,
        };
        try
        {
            return Process.Start(start)!;
        }
        catch (Win32Exception exception)
        {
            throw new MissingProgramException($"{name} is missing; Debian has it in the package {package}.", exception);
        }
    }

    public static void End(Process program)
    {
        using (program)
        {
            var complaint = program.StandardError.ReadToEnd();
            program.WaitForExit();
            if (program.ExitCode != 0)
            {
                throw new IOException($"{program.StartInfo.FileName} failed: {complaint.Trim()}");
            }
        }
    }
}
