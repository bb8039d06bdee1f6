using System;
using System.IO;
using System.Linq;
using System.Runtime.CompilerServices;

namespace Play;

/// <summary>A test in a real window. It is skipped on a machine that can't make a virtual screen.</summary>
public sealed class ScreenFactAttribute : FactAttribute
{
    public ScreenFactAttribute([CallerFilePath] string? file = null, [CallerLineNumber] int line = -1) : base(file, line)
    {
        var folders = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator);
        var missing = new[] { "Xvfb", "xdotool" }.Where(program => !folders.Any(folder => File.Exists(Path.Combine(folder, program)))).ToArray();
        if (missing.Length > 0)
        {
            Skip = $"{string.Join(" and ", missing)} must be installed for it.";
        }
    }
}
