using System;

namespace Engine;

/// <summary>The engine's own log before anything is written: it can be switched off or kept to what is serious.</summary>
public sealed class FilteredLog(ILogSink handler) : ILogSink
{
    /// <summary>Who writes in the end.</summary>
    public ILogSink? Handler { get; set; } = handler;

    public bool IsEnabled { get; set; } = true;

    /// <summary>The least serious kind that is still written. Exceptions always are.</summary>
    public LogType Filter { get; set; } = LogType.Log;

    /// <summary>Everything that is said, also what isn't written, on the writer's thread: kind, tag and text.</summary>
    public event Action<LogType, string?, string>? Heard;

    public bool Allows(LogType type)
        => IsEnabled && (type == LogType.Exception || (Filter != LogType.Exception && type <= Filter));

    public void Write(LogType type, string? tag, string message, object? context)
    {
        Heard?.Invoke(type, tag, message);
        if (Allows(type))
        {
            Handler?.Write(type, tag, message, context);
        }
    }

    public void WriteException(Exception exception, object? context)
    {
        Heard?.Invoke(LogType.Exception, null, exception.ToString());
        if (IsEnabled)
        {
            Handler?.WriteException(exception, context);
        }
    }
}
