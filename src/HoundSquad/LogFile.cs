using System;
using System.Globalization;
using System.IO;
using System.Threading;
using Engine;

namespace HoundSquad;

/// <summary>What goes wrong is written beside the saves, for whoever is asked for help. That of the last game with a complaint is kept.</summary>
internal sealed class LogFile
{
    private const string Name = "log.txt";
    private const string Before = "log.before.txt";

    /// <summary>One mistake can be told in every frame.</summary>
    private const int MostLines = 2000;

    private readonly Lock _writing = new();
    private readonly string _folder;
    private StreamWriter? _file;
    private int _lines;

    public LogFile(string folder)
    {
        _folder = folder;
        EngineLog.Written += Write;
    }

    public string Path => System.IO.Path.Combine(_folder, Name);

    public void Write(LogType type, string text, string? trace)
    {
        lock (_writing)
        {
            if (_lines++ >= MostLines)
            {
                return;
            }
            try
            {
                _file ??= Open();
                _file.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:HH:mm:ss} {type}: {text}"));
                if (trace is not null)
                {
                    _file.WriteLine(trace);
                }
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // There is no room even for that.
                _lines = MostLines;
            }
        }
    }

    private StreamWriter Open()
    {
        Directory.CreateDirectory(_folder);
        if (File.Exists(Path))
        {
            File.Move(Path, System.IO.Path.Combine(_folder, Before), overwrite: true);
        }
        return new StreamWriter(Path) { AutoFlush = true };
    }
}
