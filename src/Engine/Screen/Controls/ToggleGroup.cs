using System.Collections.Generic;
using Engine.Objects;

namespace Engine.Screen.Controls;

/// <summary>Toggles of which one is on at a time.</summary>
public class ToggleGroup : CanvasComponent
{
    private readonly List<Toggle> _members = [];

    /// <summary>The one that is on can be turned off as well.</summary>
    [Authored]
    public bool AllowsNone { get; set; }

    /// <summary>The first one that is on, or null.</summary>
    [AliveOrNull]
    public Toggle? Chosen => _members.Find(static toggle => toggle.IsOn && Alive(toggle));

    /// <summary>Toggles that name this group join by themselves.</summary>
    public void Register(Toggle toggle)
    {
        if (_members.Contains(toggle))
        {
            return;
        }
        _members.Add(toggle);
        if (toggle.IsOn)
        {
            TurnOthersOff(toggle, isTold: true);
        }
    }

    public void Unregister(Toggle toggle) => _members.Remove(toggle);

    internal void Choose(Toggle toggle, bool isOn, bool isTold)
    {
        if (!isOn && !AllowsNone && Chosen == toggle)
        {
            return;
        }
        toggle.SetInGroup(isOn, isTold);
        if (isOn)
        {
            TurnOthersOff(toggle, isTold);
        }
    }

    private void TurnOthersOff(Toggle chosen, bool isTold)
    {
        foreach (var member in _members.ToArray())
        {
            if (member != chosen && Alive(member))
            {
                member.SetInGroup(false, isTold);
            }
        }
    }
}
