using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using Engine;
using Engine.Screen.Pages;

namespace Roded.Workshop;

/// <summary>Everything that the log is told, with its tags; also what isn't written because it isn't serious enough.</summary>
public sealed class EngineConsoleTab : ConsoleTab
{
    // Other threads log too, and what this tab itself causes must not become an entry that causes another.
    private static readonly ConcurrentQueue<(LogType Type, string Tag, string Text)> s_heard = [];
    private static bool s_isListening;

    private static readonly LogType[] s_kinds = [LogType.Log, LogType.Warning, LogType.Error, LogType.Exception];

    private readonly HashSet<LogType> _hidden = [];
    private string _wanted = "";

    public override string ContentName => "Engine Console";

    public override void Draw()
    {
        Take();
        base.Draw();
    }

    public override void UnloadElements() => Take();

    protected override void Listen(bool isListening)
    {
        if (isListening == s_isListening)
        {
            return;
        }
        s_isListening = isListening;
        if (isListening)
        {
            EngineLog.Default.Heard += Hear;
        }
        else
        {
            EngineLog.Default.Heard -= Hear;
        }
    }

    protected override void DrawFilters()
    {
        foreach (var kind in s_kinds)
        {
            var isHidden = _hidden.Contains(kind);
            if (Gui.Toggle(!isHidden, kind.ToString()) == isHidden && !_hidden.Remove(kind))
            {
                _hidden.Add(kind);
            }
        }
        _wanted = Gui.Field(_wanted, "Tag or word", 140);
    }

    protected override bool IsShown(ConsoleTabEvent entry)
        => !_hidden.Contains(entry.LogType) && entry.Message.Contains(_wanted, StringComparison.OrdinalIgnoreCase);

    internal new static void Forget()
    {
        EngineLog.Default.Heard -= Hear;
        s_isListening = false;
        s_heard.Clear();
    }

    private static void Hear(LogType type, string tag, string text)
    {
        s_heard.Enqueue((type, tag, text));
        if (s_heard.Count > 1000)
        {
            s_heard.TryDequeue(out _);
        }
    }

    private void Take()
    {
        while (s_heard.TryDequeue(out var heard))
        {
            var end = heard.Text.IndexOf('\n');
            var (message, trace) = end < 0 ? (heard.Text, "") : (heard.Text[..end], heard.Text[(end + 1)..]);
            Add(heard.Type, heard.Tag is null ? message : $"[{heard.Tag}] {message}", trace);
        }
    }
}
