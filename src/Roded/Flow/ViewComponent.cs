using System.Collections.Generic;
using Roded.Patterns.Observer;

namespace Roded.Flow;

/// <summary>A part of a view that wants to know how the view is doing, and may hold it back.</summary>
public class ViewComponent : SubjectObserver
{
    public View CurrentView { get; set; }

    public virtual bool OnTriggerAction(string actionKey, Dictionary<string, object> parameters) => true;

    public virtual void CloseView(Dictionary<string, object> parameters)
    {
    }

    public virtual void GainFocus(Dictionary<string, object> parameters)
    {
    }

    public virtual void HandleAction(string actionKey, Dictionary<string, object> parameters)
    {
    }

    public virtual void LoseFocus(Dictionary<string, object> parameters)
    {
    }

    public virtual void OnFocusGain()
    {
    }

    public virtual void OnFocusLost()
    {
    }

    public virtual void OnViewClosed()
    {
    }

    public virtual void OnViewLoaded(Dictionary<string, object> parameters)
    {
    }

    public virtual void OnViewOpened()
    {
    }

    public virtual void OpenView(Dictionary<string, object> parameters)
    {
    }

    public virtual void OnViewLoading(Dictionary<string, object> parameters)
    {
    }

    public virtual void StartClosingSequence()
    {
    }

    public virtual void StartFocusGainingSequence()
    {
    }

    public virtual void StartFocusLosingSequence()
    {
    }

    public virtual void StartOpeningSequence()
    {
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CurrentView = null;
    }
}
