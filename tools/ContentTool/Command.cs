using System.IO;

namespace ContentTool;

/// <summary>Something the tool can do. Each command is a class; the tool finds them by themselves.</summary>
internal abstract class Command
{
    public abstract string Name { get; }

    /// <summary>One line for the help.</summary>
    public abstract string Summary { get; }

    /// <summary>Returns the exit code: 0 when all is well.</summary>
    public abstract int Run(string content, string[] words, TextWriter output);

    /// <summary>For somebody who has given the wrong words. Returns the exit code.</summary>
    public int ShowUse(TextWriter output)
    {
        output.WriteLine($"tools/content {Name}: {Summary}");
        return 2;
    }
}
