using System.Collections.Generic;
using Engine.Objects;
using Roded.Patterns.Observer;
using Roded.Touches;

namespace Roded.UI.Components;

/// <summary>Of its switches only one is on at a time. Its observers hear which.</summary>
public class ToggleButtonGroup : Subject, IObserver
{
    public List<UIToggleButton> ToggleButtons = [];

    [Authored]
    private int _priority;

    public int Priority => _priority;

    public virtual void SetActiveButton(int id)
    {
        foreach (var button in ToggleButtons)
        {
            IfAlive(button)?.SetButtonOn(button.UIButtonID == id);
        }
    }

    public virtual void OnNotify(ISubject subject, object argument)
    {
        if (subject is UIToggleButton button && argument is ButtonComponentState.ButtonFire)
        {
            SetActiveButton(button.UIButtonID);
            NotifyObservers(button.UIButtonID);
        }
    }

    protected override void OnFirstFrame()
    {
        foreach (var button in ToggleButtons)
        {
            IfAlive(button)?.RegisterObserver(this);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ToggleButtons?.Clear();
        ToggleButtons = null;
    }
}
