using System;
using System.Collections.Generic;
using Engine.Screen.Pages;

namespace Roded.Workshop;

/// <summary>All tabs that can be chosen. It folds out below the window's row, as whatever is drawn there takes the touches.</summary>
internal sealed class TabDropdown
{
    private bool _isOpen;

    public event Action<string> Changed;

    public List<string> Options { get; } = [];

    /// <summary>Set without telling anybody.</summary>
    public string Value { get; set; } = "";

    public void DrawButton() => _isOpen ^= Gui.Button($"{Value} ▾");

    public void DrawOptions()
    {
        if (!_isOpen)
        {
            return;
        }
        string chosen = null;
        Gui.BeginRow();
        foreach (var option in Options)
        {
            chosen = Gui.Button(option) ? option : chosen;
        }
        Gui.EndRow();
        if (chosen is not null)
        {
            (_isOpen, Value) = (false, chosen);
            Changed?.Invoke(chosen);
        }
    }
}
