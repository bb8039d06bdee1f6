using System;
using System.IO;
using System.Linq;

namespace Play;

/// <summary>A test in a real window. It is skipped on a machine that can't make a virtual screen.</summary>
public sealed class ScreenFactAttribute : FactAttribute
{
    public ScreenFactAttribute()
    {
        var folders = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator);
        var missing = new[] { "Xvfb", "xdotool" }.Where(program => !folders.Any(folder => File.Exists(Path.Combine(folder, program)))).ToArray();
        if (missing.Length > 0)
        {
            Skip = $"{string.Join(" and ", missing)} must be installed for it.";
        }
    }
}
