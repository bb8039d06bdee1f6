using System;
using System.Text.RegularExpressions;
using Engine.Screen.Pages;

namespace Roded.Workshop;

/// <summary>Switches a figure on and off.</summary>
public sealed partial class StatisticsTabButton : ContentElement
{
    private string _labelText = "";
    private string _fullName = "";
    private bool _isOn;

    /// <summary>On or off, and which.</summary>
    public event Action<bool, string> Toggled;

    public void SetupButton(string labelName, string classFullName) => (_labelText, _fullName) = (WordStarts().Replace(labelName, "$1 $2"), classFullName);

    /// <summary>It is watched already.</summary>
    public void RestoreButtonToActive() => Set(true);

    public override void Draw()
    {
        if (Gui.Toggle(_isOn, _labelText) != _isOn)
        {
            Set(!_isOn);
        }
    }

    private void Set(bool isOn)
    {
        _isOn = isOn;
        Toggled?.Invoke(isOn, _fullName);
    }

    [GeneratedRegex("([a-z])([A-Z])")]
    private static partial Regex WordStarts();
}
