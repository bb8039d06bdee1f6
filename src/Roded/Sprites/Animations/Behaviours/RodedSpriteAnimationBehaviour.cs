using System;
using Engine;

namespace Roded.Sprites.Animations.Behaviours;

/// <summary>Tells which picture of a clip comes next, and when it ends.</summary>
public abstract class RodedSpriteAnimationBehaviour(string behaviourName)
{
    private const int NoFrame = -1;

    public RodedAnimatedSprite AnimatedSprite;
    protected RodedSpriteAnimationClip CurrentClip;
    protected int PreviousFrame = NoFrame;
    protected bool IsPaused = true;
    protected bool IsReversed;

    private readonly string _behaviourName = behaviourName;
    private float _clipTime;

    public bool IsPlaying => !IsPaused;

    public bool IsInReverse => IsReversed;

    /// <summary>The name of the wrap mode that it implements.</summary>
    public string BehaviourName => _behaviourName;

    /// <summary>The position in the clip, in pictures. Setting it shows the picture at that position.</summary>
    public float ClipTime
    {
        get => _clipTime;
        set
        {
            if (CurrentClip is not null)
            {
                SetFrame((int)Math.Clamp(value, 0, CurrentClip.ClipFrames.Count - 1));
                _clipTime = value;
            }
        }
    }

    /// <param name="frame">Below 0 nothing is shown until the next frame of the game.</param>
    public virtual void Play(int frame, bool playInReverse)
    {
        CurrentClip = AnimatedSprite.CurrentClip;
        (IsPaused, IsReversed) = (false, playInReverse);
        if (frame < 0)
        {
            (_clipTime, PreviousFrame) = (0, NoFrame);
        }
        else
        {
            (_clipTime, PreviousFrame) = (frame, frame - 1);
            SetFrame(frame);
        }
    }

    public void Pause() => IsPaused = true;

    public void Resume() => IsPaused = false;

    public void Stop() => (CurrentClip, IsPaused, PreviousFrame) = (null, true, NoFrame);

    public virtual void Update()
    {
        if (IsPaused || CurrentClip is null)
        {
            return;
        }
        _clipTime += Clock.Delta * CurrentClip.Fps;
        var clip = CurrentClip;
        var frame = GetNextFrame(out var animCompleted);
        SetFrame(frame);
        // A listener to one of its pictures may have begun another.
        if (animCompleted && CurrentClip == clip)
        {
            OnAnimationEnded();
        }
    }

    protected abstract int GetNextFrame(out bool animCompleted);

    /// <summary>Without showing anything.</summary>
    protected void Turn(float clipTime) => _clipTime = clipTime;

    protected virtual void SetFrame(int nextFrame)
    {
        if (nextFrame == PreviousFrame)
        {
            return;
        }
        var (clip, previous, count) = (CurrentClip, PreviousFrame, CurrentClip.ClipFrames.Count);
        PreviousFrame = nextFrame;
        var frame = clip.ClipFrames[nextFrame];
        AnimatedSprite.SwitchCollection(frame.SpriteAtlas);
        AnimatedSprite.SpriteId = frame.SpriteId;
        // When a clip plays backwards, its pictures pass in the other direction.
        var step = IsBackward && previous != NoFrame ? -1 : 1;
        while (previous != nextFrame && CurrentClip == clip)
        {
            previous = (previous + step + count) % count;
            if (clip.ClipFrames[previous].TriggerEvent)
            {
                AnimatedSprite.TriggerFrameEvent(previous);
            }
        }
    }

    /// <summary>The pictures run from the last one to the first.</summary>
    protected virtual bool IsBackward => IsReversed;

    private void OnAnimationEnded()
    {
        Stop();
        AnimatedSprite.OnAnimationCompleted();
    }
}
