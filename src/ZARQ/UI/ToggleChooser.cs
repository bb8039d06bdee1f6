using System;
using System.Collections.Generic;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.UI;

namespace ZARQ.UI;

/// <summary>Several toggles that take turns, each for one value.</summary>
public abstract class ToggleChooser : SceneComponent
{
    [Serializable]
    public sealed class Choice
    {
        public Toggle Toggle;
        public string Value;
    }

    [Authored, Needed]
    private ZUIToggleGroup _group;

    [Authored]
    private List<Choice> _choices = [];

    protected abstract void Choose(string value);

    /// <summary>The toggle that is chosen at first; null to keep the state of the toggles.</summary>
    protected virtual string FindCurrent() => null;

    protected override void OnCreated()
    {
        var current = FindCurrent();
        foreach (var choice in _choices)
        {
            _group.AddToggle(choice.Toggle);
            choice.Toggle.IsOn = current is null ? choice.Toggle.IsOn : choice.Value == current;
        }
        _group.ActiveToggleChanged += OnActiveToggleChanged;
    }

    protected override void OnFirstFrame() => OnActiveToggleChanged(_group.GetActiveToggle());

    private void OnActiveToggleChanged(Toggle toggle)
    {
        if (_choices.Find(choice => choice.Toggle == toggle) is { } chosen)
        {
            Choose(chosen.Value);
        }
    }
}
