using System;
using System.Buffers.Binary;
using System.Diagnostics;
using System.IO;
using Engine.Numbers;

namespace Play;

/// <summary>A screen that nobody sees, with a mouse and a keyboard of its own, for games in a real window.</summary>
public sealed class VirtualScreen : IDisposable
{
    private readonly Process _server;
    private readonly string _folder = Directory.CreateTempSubdirectory("hound-squad-").FullName;

    // Without "-noreset" the server makes its picture anew whenever the last program has gone, and nobody can look at it meanwhile.
    public VirtualScreen(int width = 1280, int height = 720)
    {
        _server = Process.Start(new ProcessStartInfo("Xvfb", ["-displayfd", "1", "-screen", "0", $"{width}x{height}x24", "-nolisten", "tcp", "-noreset", "-fbdir", _folder])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        // The server writes its number once it is ready.
        Name = $":{_server.StandardOutput.ReadLine() ?? throw new PlayException($"Xvfb does not start: {_server.StandardError.ReadToEnd()}")}";
    }

    /// <summary>The name of the screen for programs.</summary>
    public string Name { get; }

    /// <summary>Moves the real mouse, clicks and types, with the words of xdotool. Returns its output.</summary>
    public string Do(params string[] words)
    {
        var start = new ProcessStartInfo("xdotool", words) { RedirectStandardOutput = true };
        start.Environment["DISPLAY"] = Name;
        using var tool = Process.Start(start)!;
        var answer = tool.StandardOutput.ReadToEnd();
        tool.WaitForExit();
        return tool.ExitCode == 0 ? answer.Trim() : throw new PlayException($"xdotool can't {string.Join(' ', words)}.");
    }

    /// <summary>The colour of a pixel, counted from the top left.</summary>
    public Color32 ColorAt(int x, int y)
    {
        // The server keeps its picture in a file that begins with numbers of four bytes.
        using var file = new FileStream(Path.Combine(_folder, "Xvfb_screen0"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        int Read(long at, bool isTurned = true)
        {
            Span<byte> bytes = stackalloc byte[4];
            file.Position = at;
            file.ReadExactly(bytes);
            return isTurned ? BinaryPrimitives.ReadInt32BigEndian(bytes) : BinaryPrimitives.ReadInt32LittleEndian(bytes);
        }
        var color = Read(Read(0) + (12 * Read(19 * 4)) + ((long)y * Read(12 * 4)) + (x * 4), isTurned: false);
        return new Color32((byte)(color >> 16), (byte)(color >> 8), (byte)color, 255);
    }

    public void Dispose()
    {
        _server.Kill();
        _server.WaitForExit();
        _server.Dispose();
        Directory.Delete(_folder, recursive: true);
    }
}
