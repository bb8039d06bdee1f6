/*
 * Moves a panel between a shown and a hidden place, with an optional sound, and remembers which of
 * the two it is bound for. The first call of Initialize, made by Show, Hide, HideImmediate or the
 * first frame, records the shown place; the hidden one is that plus HiddenPositionDiff. Show and
 * Hide then go through Slide, which stops the current animation and either jumps or starts a new
 * one. The completion callback clears the animation and passes IsHidden on. OnCreated has to run
 * before all this, since it stores the transforms through which places are read and written.
 */
using System;
using Engine.Numbers;
using Engine.Objects;
using Engine.Sound;
using Roded.Animation;
using Roded.Audio;
using Roded.Patterns.Observer;

namespace Roded.UI.Components;

/// <summary>A piece of the interface that slides between where it is shown and where it hides.</summary>
public class UIPanel : Observer
{
    /// <summary>The way from its visible place to its hidden one.</summary>
    public Vector3 HiddenPositionDiff;

    /// <summary>Seconds.</summary>
    public float AnimationDuration = 0.3f;

    public bool IsLocal = true;
    public bool ShouldHideOnStart;
    public SoundClip SfxShow;
    public SoundClip SfxHide;

    /// <summary>Whether it stands at its hidden place in the scene.</summary>
    public bool IsHiddenAtStart;

    /// <summary>
    /// Taken once by Initialize, in the coordinates Position used at that moment, so _isAnchored
    /// and IsLocal have to keep their values afterwards.
    /// </summary>
    [NotAuthored]
    public Vector3 DisplayedPosition;

    [NotAuthored]
    public InterpolationAnimation CurrentAnimation;

    [NotAuthored]
    public bool IsInitialized;

    /// <summary>Its place is that between its anchors.</summary>
    [Authored]
    private bool _isAnchored;

    [Authored]
    private InterpolationEaseInOutType _easeType = InterpolationEaseInOutType.Quad;

    private RectTransform _rectTransform;
    private Transform _transform;

    /// <summary>Whether it is hidden, or on its way there.</summary>
    public bool IsHidden { get; set; }

    /// <summary>Told whether it is hidden, at the end of each way.</summary>
    public Action<bool> PanelAnimationComplete { get; set; }

    /// <summary>
    /// Anchoring goes before IsLocal: X and Y then belong to the anchors and only Z to the local
    /// place. Reading and writing choose by the same test, so a target computed from a place read
    /// here fits when it is written.
    /// </summary>
    public Vector3 Position
    {
        get => _isAnchored ? new Vector3(_rectTransform.AnchoredPosition.X, _rectTransform.AnchoredPosition.Y, _transform.LocalPosition.Z)
            : IsLocal ? _transform.LocalPosition
            : _transform.Position;
        set
        {
            if (_isAnchored)
            {
                _transform.LocalPosition = new Vector3(_transform.LocalPosition.X, _transform.LocalPosition.Y, value.Z);
                _rectTransform.AnchoredPosition = value;
            }
            else if (IsLocal)
            {
                _transform.LocalPosition = value;
            }
            else
            {
                _transform.Position = value;
            }
        }
    }

    public Vector3 EulerAngles => IsLocal ? _transform.LocalEuler : _transform.Euler;

    public void Toggle(bool display)
    {
        if (display)
        {
            Show(true, true, false);
        }
        else
        {
            Hide(true, true, false);
        }
    }

    public virtual void Show(bool playSFX, bool canPause, bool useUnscaledTime)
    {
        Initialize();
        Play(playSFX, SfxShow);
        // Set before the slide begins, because the completion callback reports whatever IsHidden
        // holds by then.
        IsHidden = false;
        Slide(DisplayedPosition, AnimationDuration, canPause, useUnscaledTime);
    }

    public virtual void Hide(bool playSFX, bool canPause, bool useUnscaledTime) => Hide(AnimationDuration, playSFX, canPause, useUnscaledTime);

    public virtual void Hide(float duration, bool playSFX, bool canPause, bool useUnscaledTime)
    {
        Initialize();
        Play(playSFX, SfxHide);
        IsHidden = true;
        Slide(DisplayedPosition + HiddenPositionDiff, duration, canPause, useUnscaledTime);
    }

    /// <summary>
    /// Jumps without a sound and without Slide, so it does not itself call PanelAnimationComplete.
    /// Unless stopAnimation is set, a slide under way is left alone.
    /// </summary>
    public virtual void HideImmediate(bool stopAnimation)
    {
        Initialize();
        if (stopAnimation)
        {
            IfAlive(CurrentAnimation)?.StopAnimation(true);
        }
        Position = DisplayedPosition + HiddenPositionDiff;
        IsHidden = true;
    }

    public virtual void Initialize()
    {
        if (IsInitialized)
        {
            return;
        }
        // Set first, because Hide below calls Initialize again and would otherwise recurse without
        // end.
        IsInitialized = true;
        DisplayedPosition = Position;
        if (IsHiddenAtStart)
        {
            IsHidden = true;
            // The place just read is the hidden one, so the way is taken off again: standing at Y
            // -200 with a way of -200, its shown place is Y 0. This case goes before
            // ShouldHideOnStart.
            DisplayedPosition -= HiddenPositionDiff;
        }
        else if (ShouldHideOnStart)
        {
            Hide(0, false, false, false);
        }
    }

    /// <summary>
    /// The cast yields null on a plain transform, so _isAnchored may only be set where there is a
    /// RectTransform.
    /// </summary>
    protected override void OnCreated() => (_transform, _rectTransform) = (Transform, Transform as RectTransform);

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        Initialize();
    }

    protected virtual void InterpolationCompleteDelegate(SceneObject moved)
    {
        CurrentAnimation = null;
        PanelAnimationComplete?.Invoke(IsHidden);
    }

    private void Slide(Vector3 target, float duration, bool canPause, bool useUnscaledTime)
    {
        // The old slide ends even if the new move is a jump, or both would set the place. A
        // duration of 0 or less starts no animation, and this method then makes no completion
        // call.
        IfAlive(CurrentAnimation)?.StopAnimation(true);
        if (duration <= 0)
        {
            Position = target;
            return;
        }
        CurrentAnimation = InterpolationAnimation.InterpolateObject(SceneObject, target, EulerAngles, _transform.LocalScale, duration, _easeType,
            InterpolationCompleteDelegate, canPause, useUnscaledTime);
        (CurrentAnimation.IsLocal, CurrentAnimation.IsAnchored) = (IsLocal, _isAnchored);
        // Started last, once the animation knows which coordinates the target is in.
        CurrentAnimation.StartAnimation();
    }

    private static void Play(bool plays, SoundClip sound)
    {
        if (plays && Alive(sound))
        {
            AudioManager.Instance?.PlaySFX(sound);
        }
    }
}
