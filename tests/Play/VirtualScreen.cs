using System;
using System.Diagnostics;

namespace Play;

/// <summary>A screen that nobody sees, with a mouse and a keyboard of its own, for games in a real window.</summary>
public sealed class VirtualScreen : IDisposable
{
    private readonly Process _server;

    public VirtualScreen(int width = 1280, int height = 720)
    {
        _server = Process.Start(new ProcessStartInfo("Xvfb", ["-displayfd", "1", "-screen", "0", $"{width}x{height}x24", "-nolisten", "tcp"])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        // It tells its number once it is ready.
        Name = $":{_server.StandardOutput.ReadLine() ?? throw new PlayException($"Xvfb does not start: {_server.StandardError.ReadToEnd()}")}";
    }

    /// <summary>What programs call it.</summary>
    public string Name { get; }

    /// <summary>Moves the real mouse, clicks, types: the words are those of xdotool. Gives back what it says.</summary>
    public string Do(params string[] words)
    {
        var start = new ProcessStartInfo("xdotool", words) { RedirectStandardOutput = true };
        start.Environment["DISPLAY"] = Name;
        using var tool = Process.Start(start)!;
        var answer = tool.StandardOutput.ReadToEnd();
        tool.WaitForExit();
        return tool.ExitCode == 0 ? answer.Trim() : throw new PlayException($"xdotool can't {string.Join(' ', words)}.");
    }

    public void Dispose()
    {
        _server.Kill();
        _server.WaitForExit();
        _server.Dispose();
    }
}
