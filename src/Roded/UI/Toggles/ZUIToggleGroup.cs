using System;
using System.Collections.Generic;
using Engine.Objects;
using Engine.Screen.Controls;

namespace Roded.UI;

/// <summary>Toggles of which one is on, and word of which.</summary>
public class ZUIToggleGroup : ToggleGroup
{
    private readonly List<Toggle> _toggles = [];
    private Toggle _selectedToggle;

    /// <summary>The one that is on now; null when none is. Once for each change.</summary>
    public event Action<Toggle> ActiveToggleChanged;

    public void AddToggle(Toggle toggle)
    {
        if (Alive(toggle) && !_toggles.Contains(toggle))
        {
            toggle.Group = this;
            toggle.ValueChanged += OnToggleValueChanged;
            _toggles.Add(toggle);
        }
    }

    public void RemoveToggle(Toggle toggle)
    {
        if (Alive(toggle) && _toggles.Remove(toggle))
        {
            toggle.ValueChanged -= OnToggleValueChanged;
            toggle.Group = null;
        }
    }

    /// <summary>The first one that is on, or null.</summary>
    [AliveOrNull]
    public Toggle GetActiveToggle() => Chosen;

    private void OnToggleValueChanged(bool isOn)
    {
        var active = GetActiveToggle();
        if (active != _selectedToggle)
        {
            _selectedToggle = active;
            Guard.Raise(ActiveToggleChanged, active);
        }
    }
}
