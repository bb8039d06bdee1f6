using System;
using System.IO;
using System.Threading;

namespace Play;

/// <summary>Replaces the system's browser, and notes the pages that it is to open.</summary>
internal sealed class Browser : IDisposable
{
    private readonly string _log;

    public Browser()
    {
        var program = Path.Combine(Folder, "xdg-open");
        _log = program + ".log";
        File.WriteAllText(program, "#!/bin/sh\necho \"$1\" >> \"$0.log\"\n");
        if (!OperatingSystem.IsWindows())
        {
            File.SetUnixFileMode(program, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        }
    }

    /// <summary>For <see cref="Player.StartAmong"/>.</summary>
    public string Folder { get; } = Directory.CreateTempSubdirectory("hound-squad-programs-").FullName;

    public void Dispose() => Directory.Delete(Folder, recursive: true);

    /// <summary>Waits for the pages, as they come a moment after the game has asked for them.</summary>
    public string[] WaitForPages(int count)
    {
        SpinWait.SpinUntil(() => Read().Length >= count, TimeSpan.FromMinutes(1));
        return Read();
    }

    private string[] Read() => File.Exists(_log) ? File.ReadAllLines(_log) : [];
}
