using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Analytics;
using Roded.Localization;
using Roded.Localization.Locales;
using Roded.Patterns.Observer;
using Roded.Services;

namespace Roded.Flow;

public enum ViewStateId
{
    Loaded = 0,
    Opening = 1,
    Opened = 2,
    Closing = 3,
    Closed = 4,
    FocusLosing = 5,
    FocusLost = 6,
}

/// <summary>
/// A screen. The flow manager loads it with its scene, opens it, takes the focus from it while a popup covers it, and closes it. A screen
/// with an animation for that overrides a sequence, and says itself when it has ended.
/// </summary>
public class View : SubjectObserver
{
    protected ViewStateId CurrentStateId = ViewStateId.Closed;

    [NotAuthored]
    public Dictionary<string, object> Parameters;

    protected readonly List<ViewComponent> ViewComponents = [];

    private string _fromViewKey = "";
    private string _fromActionKey = "";

    [NotAuthored]
    public string Key = "";

    public ViewStateId State => CurrentStateId;

    protected string FromViewKey => _fromViewKey;

    protected string FromActionKey => _fromActionKey;

    /// <summary>From its opening to its closing; null before.</summary>
    public TelemetryContext TelemetryContext { get; private set; }

    /// <summary>Whether the view is still preparing itself. The flow shows it after that.</summary>
    public bool IsLoading { get; protected set; }

    internal bool HasBeenOpened { get; set; }

    public virtual bool HandlesQueuedActions => true;

    protected virtual bool InitialLoadingState => false;

    protected override void OnCreated()
    {
        CurrentStateId = ViewStateId.Closed;
        IsLoading = InitialLoadingState;
        ViewComponents.Clear();
        ViewComponents.AddRange(GetComponentsInChildren<ViewComponent>(true));
        ViewComponents.ForEach(component => component.CurrentView = this);
    }

    public object GetParameter(string key) => Parameters?.GetValueOrDefault(key);

    /// <summary>A text that the flow handed over, with its line breaks; empty when there is none.</summary>
    protected static string GetFlowParameterText(Dictionary<string, object> parameters, string key) => ViewParameters.ReadText(parameters, key);

    public void StartLoading() => IsLoading = true;

    public void StopLoading() => IsLoading = false;

    public virtual void OnViewLoaded(Dictionary<string, object> parameters)
    {
        Enter(ViewStateId.Loaded, parameters);
        TellParts(parameters, static (component, given) => component.OnViewLoaded(given));
        if (FlowManager.Existing is { } flow)
        {
            (_fromViewKey, _fromActionKey) = (flow.LastActiveViewKey, flow.LastUsedActionKey);
        }
        if (CoreServices.TryGet<ILocalizationService>(out var language))
        {
            language.LocaleUpdated -= OnLocaleUpdated;
            language.LocaleUpdated += OnLocaleUpdated;
        }
    }

    public virtual void OpenView(Dictionary<string, object> parameters)
    {
        Enter(ViewStateId.Opening, parameters);
        TellParts(parameters, static (component, given) => component.OpenView(given));
        StartOpeningSequence();
    }

    public virtual void GainFocus(Dictionary<string, object> parameters)
    {
        Enter(ViewStateId.Opening, parameters);
        TellParts(parameters, static (component, given) => component.GainFocus(given));
        StartFocusGainingSequence();
    }

    public virtual void CloseView(Dictionary<string, object> parameters)
    {
        Enter(ViewStateId.Closing, parameters);
        TellParts(parameters, static (component, given) => component.CloseView(given));
        StartClosingSequence();
    }

    public virtual void LoseFocus(Dictionary<string, object> parameters)
    {
        Enter(ViewStateId.FocusLosing, parameters);
        TellParts(parameters, static (component, given) => component.LoseFocus(given));
        StartFocusLosingSequence();
    }

    /// <summary>An action led to the view that is on top already.</summary>
    public virtual void HandleAction(string actionKey, Dictionary<string, object> parameters)
        => TellParts((actionKey, parameters), static (component, action) => component.HandleAction(action.actionKey, action.parameters));

    /// <summary>Whether an action may run. All components of the view are asked.</summary>
    public virtual bool OnTriggerAction(string actionKey, Dictionary<string, object> parameters)
    {
        var isAllowed = true;
        foreach (var component in ViewComponents)
        {
            Guard.Run(() => isAllowed &= component.OnTriggerAction(actionKey, parameters), component);
        }
        return isAllowed;
    }

    /// <summary>The scene was just loaded; the view is not shown yet.</summary>
    public virtual void OnViewLoading(Dictionary<string, object> parameters) => TellParts(parameters, static (component, given) => component.OnViewLoading(given));

    protected virtual void StartOpeningSequence()
    {
        TellParts(static component => component.StartOpeningSequence());
        OnViewOpened();
    }

    protected virtual void StartFocusGainingSequence()
    {
        TellParts(static component => component.StartFocusGainingSequence());
        OnFocusGain();
    }

    protected virtual void StartClosingSequence()
    {
        TellParts(static component => component.StartClosingSequence());
        OnViewClosed();
    }

    protected virtual void StartFocusLosingSequence()
    {
        TellParts(static component => component.StartFocusLosingSequence());
        OnFocusLost();
    }

    protected virtual void OnViewOpened()
    {
        Enter(ViewStateId.Opened, Parameters);
        TellFlowOfOpening();
        TellParts(static component => component.OnViewOpened());
        StartTelemetry();
    }

    protected virtual void OnFocusGain()
    {
        Enter(ViewStateId.Opened, Parameters);
        TellFlowOfOpening();
        TellParts(static component => component.OnFocusGain());
    }

    protected virtual void OnViewClosed()
    {
        Enter(ViewStateId.Closed, Parameters);
        TellFlowOfLeaving();
        TellParts(static component => component.OnViewClosed());
        EndTelemetry();
    }

    protected virtual void OnFocusLost()
    {
        Enter(ViewStateId.FocusLost, Parameters);
        TellFlowOfLeaving();
        TellParts(static component => component.OnFocusLost());
    }

    protected override void OnDestroyed()
    {
        CoreServices.Get<ILocalizationService>()?.LocaleUpdated -= OnLocaleUpdated;
        base.OnDestroyed();
    }

    /// <summary>Another screen lies over this one, and the touches are for that.</summary>
    public virtual void SetCovered(bool isCovered)
    {
    }

    /// <summary>For texts that the view writes itself; labels with a key change alone.</summary>
    protected virtual void OnLocaleUpdated(Locale locale)
    {
    }

    private void Enter(ViewStateId state, Dictionary<string, object> parameters)
    {
        (CurrentStateId, Parameters) = (state, parameters);
        Guard.Run(this, parameters, static (view, given) => view.NotifyObservers(given));
    }

    // The flow waits until all components are done, so one that throws must not hold it up.
    private void TellParts(Action<ViewComponent> hook) => TellParts(hook, static (component, hook) => hook(component));

    private void TellParts<T>(T given, Action<ViewComponent, T> hook)
    {
        foreach (var component in ViewComponents)
        {
            // The next view may have come already, and taken some of these with it.
            if (Alive(component))
            {
                Guard.Run(component, given, hook);
            }
        }
    }

    private void StartTelemetry()
    {
        if (FlowManager.Existing?.CurrentViewNode is not { } node)
        {
            return;
        }
        TelemetryContext = new TelemetryContext(node.ContextName, node.TrackTelemetry);
        if (TelemetryContext.TrackTelemetry)
        {
            RodedTelemetry.StartContext(TelemetryContext);
            RodedTelemetry.StartTimedEvent(TelemetryContext.ContextName, null, ignoreWhitelist: false);
        }
    }

    private void EndTelemetry()
    {
        if (TelemetryContext is { TrackTelemetry: true })
        {
            RodedTelemetry.EndTimedEvent(TelemetryContext.ContextName, null, ignoreWhitelist: false);
            RodedTelemetry.EndContext();
        }
    }

    private static void TellFlowOfOpening() => FlowManager.Existing?.OnViewOpenedOrFocusGained();

    private void TellFlowOfLeaving() => FlowManager.Existing?.OnViewClosedOrFocusLost(Parameters);
}
