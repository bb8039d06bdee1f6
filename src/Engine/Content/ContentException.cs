using System;

namespace Engine.Content;

/// <summary>A mistake in a content file. The message is one line with the file, the object and the field.</summary>
public sealed class ContentException(string file, string? thing, string? field, string problem, Exception? inner = null)
    : Exception(Line(file, thing, field, problem), inner)
{
    public static string Line(string file, string? thing, string? field, string problem)
        => file + (thing is null ? "" : $": {thing}") + (field is null ? "" : $": {field}") + $": {problem}";
}
