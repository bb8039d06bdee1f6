using System;
using System.Collections.Generic;
using Engine;
using Engine.Screen.Pages;

namespace Roded.Workshop;

/// <summary>The log can be searched, and a touch on a line shows where it came from.</summary>
public sealed class EngineConsoleTabLayout : ConsoleTabLayout
{
    private static readonly LogType[] s_kinds = [LogType.Log, LogType.Warning, LogType.Error, LogType.Exception];

    private readonly HashSet<LogType> _hidden = [];
    private string _wanted = "";

    public event Action<bool> StackTraceToggled;

    public bool HasStackTraces { get; set; }

    public override void Draw()
    {
        EngineConsoleTab.Take();
        base.Draw();
    }

    public void ToggleStackTraces()
    {
        HasStackTraces ^= true;
        StackTraceToggled?.Invoke(HasStackTraces);
    }

    protected override void DrawFilters()
    {
        if (Gui.Toggle(HasStackTraces, "Traces") != HasStackTraces)
        {
            ToggleStackTraces();
        }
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

    protected override bool IsShown(ConsoleTabEvent line)
        => line is EngineConsoleTabEvent entry && !_hidden.Contains(entry.LogType) && entry.LogString.Contains(_wanted, StringComparison.OrdinalIgnoreCase);

    protected override void DrawLine(ConsoleTabEvent line)
    {
        if (Gui.Button(TextOf(line), Gui.Skin.Label with { WrapsWords = true, FontSize = 13 }) && line is EngineConsoleTabEvent entry)
        {
            entry.ShowStackTrace(entry.Message == entry.LogString);
        }
    }
}
