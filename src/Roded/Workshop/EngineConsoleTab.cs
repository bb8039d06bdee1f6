using System.Collections.Concurrent;
using Engine;

namespace Roded.Workshop;

/// <summary>A message of the log, coloured by how serious it is.</summary>
public sealed class EngineConsoleTabEvent(string logString, string stackTrace, LogType logType) : ConsoleTabEvent(logString)
{
    /// <summary>The message without its trace.</summary>
    public string LogString { get; } = logString;

    public string StackTrace { get; } = stackTrace;

    public LogType LogType { get; } = logType;

    public override bool IsSame(ConsoleTabEvent other) => other is EngineConsoleTabEvent entry && entry.LogString == LogString && entry.StackTrace == StackTrace;

    public void ShowStackTrace(bool isShown) => Message = isShown && StackTrace.Length > 0 ? $"{LogString}\n{StackTrace}" : LogString;
}

/// <summary>Shows all messages for the log with their tags, also those that aren't serious enough to be written.</summary>
public sealed class EngineConsoleTab : ConsoleTab<EngineConsoleTabEvent, EngineConsoleTabLayout>
{
    private const int MostWaiting = 1000;

    // Messages come from other threads, too. They are taken over later, so that a message of this tab itself can't cause an endless row.
    private static readonly ConcurrentQueue<(LogType Type, string Tag, string Text)> s_heard = [];
    private static bool s_isHandleMessageRegistered;
    private static bool s_isStackTraceActive;

    public override string ContentName => "Engine Console";

    /// <summary>Brings what was heard since into the list.</summary>
    public static void Take()
    {
        while (s_heard.TryDequeue(out var heard))
        {
            var end = heard.Text.IndexOf('\n');
            var (message, trace) = end < 0 ? (heard.Text, "") : (heard.Text[..end], heard.Text[(end + 1)..]);
            var entry = new EngineConsoleTabEvent(Paint(heard.Type, heard.Tag is null ? message : $"[{heard.Tag}] {message}"), trace, heard.Type);
            entry.ShowStackTrace(s_isStackTraceActive);
            Add(entry);
        }
    }

    public override void ActivateConsoleListening()
    {
        base.ActivateConsoleListening();
        if (!s_isHandleMessageRegistered)
        {
            EngineLog.Default.Heard += HandleMessage;
            s_isHandleMessageRegistered = true;
        }
    }

    public override void DeactivateConsoleListening()
    {
        base.DeactivateConsoleListening();
        EngineLog.Default.Heard -= HandleMessage;
        s_isHandleMessageRegistered = false;
    }

    public override void UnloadElements()
    {
        Take();
        base.UnloadElements();
    }

    internal new static void Forget()
    {
        ConsoleTab<EngineConsoleTabEvent, EngineConsoleTabLayout>.Forget();
        EngineLog.Default.Heard -= HandleMessage;
        s_isHandleMessageRegistered = s_isStackTraceActive = false;
        s_heard.Clear();
    }

    protected override void ConsoleSetup(EngineConsoleTabLayout layout)
    {
        base.ConsoleSetup(layout);
        layout.HasStackTraces = s_isStackTraceActive;
        layout.StackTraceToggled += static isOn =>
        {
            s_isStackTraceActive = isOn;
            ConsoleEvents.ForEach(entry => entry.ShowStackTrace(isOn));
        };
    }

    private static string Paint(LogType type, string message) => type switch
    {
        LogType.Error or LogType.Exception => $"<color=red>{message}</color>",
        LogType.Warning => $"<color=yellow>{message}</color>",
        _ => message,
    };

    private static void HandleMessage(LogType type, string tag, string text)
    {
        s_heard.Enqueue((type, tag, text));
        if (s_heard.Count > MostWaiting)
        {
            s_heard.TryDequeue(out _);
        }
    }
}
