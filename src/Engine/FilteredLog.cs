using System;

namespace Engine;

/// <summary>Filters the messages of the engine's log: it can be switched off or limited to serious messages.</summary>
public sealed class FilteredLog(ILogSink handler) : ILogSink
{
    /// <summary>Writes the messages that pass the filter.</summary>
    public ILogSink? Handler { get; set; } = handler;

    public bool IsEnabled { get; set; } = true;

    /// <summary>The least serious kind that is still written. Exceptions always are.</summary>
    public LogType Filter { get; set; } = LogType.Log;

    /// <summary>Raised for all messages, also filtered ones, on the thread of the sender: with the type, the tag and the text.</summary>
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
