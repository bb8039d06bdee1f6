using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Flow;

/// <summary>Covers the picture while the scenes behind it change.</summary>
public class LoadingScreen : SceneComponent
{
    [Authored]
    private bool _destroyOnHidden;

    public bool DeactivateAfterLoading = true;

    protected Action ShowDelegate;
    protected Action HideDelegate;

    private bool _isBusy;

    [NotAuthored]
    public Dictionary<string, object> FlowParameters;

    public bool DestroyOnHidden
    {
        get => _destroyOnHidden;
        set => _destroyOnHidden = value;
    }

    /// <summary>Whether the screen is appearing or disappearing.</summary>
    public virtual bool IsBusy
    {
        get => _isBusy;
        set => _isBusy = value;
    }

    public virtual void Show(Action shown, Dictionary<string, object> parameters)
    {
        FlowParameters = parameters;
        ShowDelegate += shown;
        SceneObject.SetActive(true);
        IsBusy = true;
        StartShowSequence();
    }

    public virtual void Hide(Action hidden)
    {
        HideDelegate += hidden;
        IsBusy = true;
        StartHideSequence();
    }

    protected virtual void StartShowSequence() => OnShowSequenceStarted();

    protected virtual void OnShowSequenceStarted() => OnShown();

    protected virtual void StartHideSequence() => OnHidingSequenceStarted();

    protected virtual void OnHidingSequenceStarted() => OnHidden();

    protected virtual void OnShown()
    {
        IsBusy = false;
        var shown = ShowDelegate;
        ShowDelegate = null;
        Guard.Raise(shown);
    }

    protected virtual void OnHidden()
    {
        // Everything is set before the callback, which may show the screen again.
        IsBusy = false;
        if (DeactivateAfterLoading)
        {
            SceneObject.SetActive(false);
        }
        var hidden = HideDelegate;
        HideDelegate = null;
        Guard.Raise(hidden);
        if (DestroyOnHidden && !IsBusy)
        {
            DestroyLoadingScreen();
        }
    }

    public virtual void DestroyLoadingScreen() => Destroy(SceneObject);

    protected override void OnDestroyed() => ShowDelegate = HideDelegate = null;
}
