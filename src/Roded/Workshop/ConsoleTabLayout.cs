using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Screen.Pages;

namespace Roded.Workshop;

/// <summary>The look of a console: buttons and fields above, the lines below.</summary>
public abstract class ConsoleTabLayout : ContentElement
{
    private Vector2 _scroll = new(0, float.PositiveInfinity);
    private bool _isLimitTyped;

    public event Action Cleared;

    public event Action<string> LimitEdited;

    public event Action<bool> LaunchToggled;

    public IReadOnlyList<ConsoleTabEvent> Lines { get; set; } = [];

    public bool ReceivesInputOnLaunch { get; set; }

    /// <summary>The number of lines to keep, as text. It is read when the field is left, as 150 begins with a 1.</summary>
    public string ConsoleContentLimit { get; set; } = "";

    public override void Draw()
    {
        Gui.BeginRow();
        if (Gui.Button("Clear"))
        {
            Cleared?.Invoke();
        }
        if (Gui.Toggle(ReceivesInputOnLaunch, "From the start on") != ReceivesInputOnLaunch)
        {
            ReceivesInputOnLaunch ^= true;
            LaunchToggled?.Invoke(ReceivesInputOnLaunch);
        }
        Gui.Label("Lines kept");
        ConsoleContentLimit = Gui.Field(ConsoleContentLimit, "200", 70);
        if (_isLimitTyped && !Gui.IsTyped)
        {
            EditLimit(ConsoleContentLimit);
        }
        _isLimitTyped = Gui.IsTyped;
        DrawFilters();
        Gui.EndRow();
        _scroll = Gui.BeginScroll(_scroll);
        foreach (var line in Lines.Where(IsShown))
        {
            DrawLine(line);
        }
        Gui.EndScroll();
    }

    public void EditLimit(string text)
    {
        ConsoleContentLimit = text;
        LimitEdited?.Invoke(text);
    }

    protected virtual void DrawFilters()
    {
    }

    protected virtual bool IsShown(ConsoleTabEvent line) => true;

    protected virtual void DrawLine(ConsoleTabEvent line) => Gui.Label(TextOf(line));

    protected static string TextOf(ConsoleTabEvent line) => line.Count > 1 ? $"({line.Count}) {line.Message}" : line.Message;
}
