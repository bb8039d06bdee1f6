using System;
using System.Collections.Generic;

namespace Engine.Content;

/// <summary>
/// Reports mistakes in content, each in one line with the file, the object and the field. The game logs them and goes on
/// without the wrong part; the content check collects them.
/// </summary>
public static class ContentProblems
{
    [ThreadStatic]
    private static List<string>? s_collected;

    /// <summary>For the content check: everything that is wrong is told, and nothing left out for it.</summary>
    public static bool TellsAll { get; set; }

    /// <summary>Collects the mistakes that this thread finds instead of logging them, until the result is disposed.</summary>
    public static IDisposable Collect(List<string> into)
    {
        var previous = s_collected;
        s_collected = into;
        return new Collecting(previous);
    }

    internal static void Report(string file, string? thing, string? field, string problem)
        => Report(ContentException.Line(file, thing, field, problem));

    /// <summary>Whether an exception comes from a value of the wrong form. Such a mistake costs only its own field.</summary>
    internal static bool IsMistake(Exception exception)
        => exception is FormatException or InvalidOperationException or ArgumentException or OverflowException or InvalidCastException
            or IndexOutOfRangeException or KeyNotFoundException;

    /// <summary>A thing with a file of its own that can't be trusted, for a reason that is one of these lines.</summary>
    internal static void ReportLeftOut(string thing, string line) => Report($"{line} ({thing} is left out)");

    internal static void Report(string line)
    {
        if (s_collected is { } collected)
        {
            collected.Add(line);
        }
        else
        {
            EngineLog.Error(line);
        }
    }

    private sealed class Collecting(List<string>? previous) : IDisposable
    {
        public void Dispose() => s_collected = previous;
    }
}
