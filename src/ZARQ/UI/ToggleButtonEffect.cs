using Engine.Objects;
using Roded.Patterns.Observer;
using Roded.UI.Components;

namespace ZARQ.UI;

/// <summary>Answers when a switch is turned.</summary>
public abstract class ToggleButtonEffect : SceneComponent, IObserver
{
    [Authored]
    protected UIToggleButton m_ToggleButton;

    public virtual void OnNotify(ISubject subject, object argument)
    {
    }

    protected virtual void Initialize()
    {
    }

    protected virtual void Dispose()
    {
    }

    protected abstract void OnToggleChanged(bool isToggledOn);
}
