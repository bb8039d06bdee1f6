/*
 * Shows and hides an element by running two transitions, each on a private copy of the authored
 * asset. OnCreated makes the copies; a Show or Hide that comes earlier finds none, is remembered
 * in a flag and is carried out there. Starting one direction stops the other. Completion reaches
 * Hidden and Shown only while the component is enabled, since OnEnabled and OnDisabled add and
 * remove the handlers.
 */
using System;
using Engine.Objects;
using Roded.UI.Transitions;

namespace Roded.UI;

/// <summary>A piece of a screen that comes and goes with an animation.</summary>
public class UIElementBehaviour : SceneComponent, IUIElement
{
    public virtual event Action<IHideable> Hidden;
    public virtual event Action<IShowable> Shown;
    public event Action HideTransitionStarted;
    public event Action ShowTransitionStarted;

    [Authored]
    private string _id = "";

    [Authored]
    private TransitionAsset _hideTransition;

    // Its own copies: others may use the same transition at the same time.
    private TransitionAsset _hideTransitionInstance;

    [Authored]
    private TransitionAsset _showTransition;

    private TransitionAsset _showTransitionInstance;

    // Whether it was to be hidden before its copies were made.
    private bool _isHideRequested;
    private bool _isShowRequested;

    public virtual string ID
    {
        get => _id;
        set => _id = value;
    }

    public TransitionAsset HideTransitionInstance => _hideTransitionInstance;

    public TransitionAsset ShowTransitionInstance => _showTransitionInstance;

    public virtual void Hide()
    {
        // The opposite transition stops first, so the two do not work on the same transform
        // together.
        Stop(_showTransitionInstance);
        // Start returns false when there is no living copy. The request is then kept, and neither
        // the transition nor its started event runs; an element without the asset gets no further
        // than this.
        _isHideRequested |= !Start(_hideTransitionInstance, HideTransitionStarted);
    }

    public virtual void Show()
    {
        Stop(_hideTransitionInstance);
        _isShowRequested |= !Start(_showTransitionInstance, ShowTransitionStarted);
    }

    protected override void OnCreated()
    {
        if (Alive(_hideTransition))
        {
            // The hide copy comes first and the show copy second. If both were requested early,
            // Show runs last and stops the hide.
            _hideTransitionInstance = Copy(_hideTransition);
            if (_isHideRequested)
            {
                // Cleared before the call, because Hide may set it again.
                _isHideRequested = false;
                Hide();
            }
        }
        if (Alive(_showTransition))
        {
            _showTransitionInstance = Copy(_showTransition);
            if (_isShowRequested)
            {
                _isShowRequested = false;
                Show();
            }
        }
    }

    protected override void OnEnabled()
    {
        if (Alive(_hideTransitionInstance))
        {
            _hideTransitionInstance.Completed += OnHideTransitionCompleted;
        }
        if (Alive(_showTransitionInstance))
        {
            _showTransitionInstance.Completed += OnShowTransitionCompleted;
        }
    }

    protected override void OnDisabled()
    {
        if (Alive(_hideTransitionInstance))
        {
            _hideTransitionInstance.Completed -= OnHideTransitionCompleted;
        }
        if (Alive(_showTransitionInstance))
        {
            _showTransitionInstance.Completed -= OnShowTransitionCompleted;
        }
    }

    protected override void OnDestroyed()
    {
        // The copies belong to this element and go with it; the authored assets stay.
        Destroy(_hideTransitionInstance);
        Destroy(_showTransitionInstance);
    }

    private TransitionAsset Copy(TransitionAsset transition)
    {
        var copy = Instantiate(transition);
        // Makes the copy act on this element's transform; it has to be set before the transition
        // starts.
        copy.Subject = Transform;
        return copy;
    }

    private static bool Start(TransitionAsset transition, Action started)
    {
        if (!Alive(transition))
        {
            return false;
        }
        transition.StartTransition();
        // Raised after the transition was started, so a listener finds it already begun.
        started?.Invoke();
        return true;
    }

    private static void Stop(TransitionAsset transition)
    {
        if (Alive(transition))
        {
            transition.StopTransition();
        }
    }

    private void OnHideTransitionCompleted(ITransition transition)
    {
        ThrowIfMissing(transition);
        Guard.Raise(Hidden, this);
    }

    private void OnShowTransitionCompleted(ITransition transition)
    {
        ThrowIfMissing(transition);
        Guard.Raise(Shown, this);
    }
}
