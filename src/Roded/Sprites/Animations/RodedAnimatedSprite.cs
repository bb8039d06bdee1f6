/*
 * Plays clips from a data component on a sprite. PlayFromFrame, to which the other Play methods
 * lead, chooses the clip, announces it and hands it to a behaviour that fits its wrap mode. From
 * then on OnFrame updates that behaviour, which sets the picture here and calls back for marked
 * pictures and for the end. The sprite and its behaviour share the current clip, so it must be set
 * before the behaviour starts. A custom behaviour replaces the choice by wrap mode until it is
 * removed.
 */
using System;
using Engine.Objects;
using Roded.Extensions;
using Roded.Sprites.Animations.Behaviours;

namespace Roded.Sprites.Animations;

/// <summary>Plays clips of pictures: a star that turns, a paw that waves.</summary>
public class RodedAnimatedSprite : RodedSprite
{
    /// <summary>Told which clip begins.</summary>
    public event Action<RodedSprite, int> AnimationStarted;

    /// <summary>Raised for each marked picture, also when a slow frame skips it.</summary>
    public event Action<RodedSprite, RodedSpriteAnimationClip, RodedSpriteAnimationFrame, int> AnimationEvent;

    /// <summary>Told which clip has ended.</summary>
    public event Action<RodedSprite, int> AnimationComplete;

    [Authored]
    private RodedSpriteAnimationData _animationData;

    [Authored]
    private int _clipId;

    [Authored]
    private bool _playAutomaticallyOnStart;

    [Authored]
    private bool _playReverseOnStart;

    private RodedSpriteAnimationClip _currentClip;
    private RodedSpriteAnimationBehaviour _currentBehaviour;
    private bool _isUsingCustomBehaviour;

    public RodedSpriteAnimationData AnimationData
    {
        get => _animationData;
        set
        {
            // Giving the same data again changes nothing, so the chosen clip is kept. Other data
            // resets the choice to clip 0, because an id has meaning only within its own list.
            if (_animationData != value)
            {
                _animationData = value;
                ClipId = 0;
            }
        }
    }

    /// <summary>Choosing a clip shows its first picture.</summary>
    public int ClipId
    {
        get => _clipId;
        set
        {
            // The id is stored even if no clip has it, so the start and end events can still
            // report what was asked for. The picture then stays as it was.
            _clipId = value;
            if (FindClip(value) is { } clip)
            {
                SwitchCollection(clip.ClipFrames[0].SpriteAtlas);
                SpriteId = clip.ClipFrames[0].SpriteId;
            }
        }
    }

    public bool PlayAutomaticallyOnStart
    {
        get => _playAutomaticallyOnStart;
        set => _playAutomaticallyOnStart = value;
    }

    public bool PlayReverseOnStart
    {
        get => _playReverseOnStart;
        set => _playReverseOnStart = value;
    }

    /// <summary>Null before the first and after the end of each.</summary>
    public RodedSpriteAnimationClip CurrentClip => _currentClip;

    public bool IsUsingCustomBehaviour => _isUsingCustomBehaviour;

    public RodedSpriteAnimationWrapMode AnimationWrapMode => _currentClip?.CurrentWrapMode ?? RodedSpriteAnimationWrapMode.Once;

    public bool IsPlaying => _currentClip is not null && _currentBehaviour is { IsPlaying: true };

    public bool IsReverse => _currentClip is not null && _currentBehaviour is { IsInReverse: true };

    /// <summary>In pictures.</summary>
    public float ClipTime => _currentBehaviour?.ClipTime ?? 0;

    public void Play(string name, bool playInReverse = false) => PlayFromFrame(name, 0, playInReverse);

    public void Play(int clipId, bool playInReverse = false) => PlayFromFrame(clipId, 0, playInReverse);

    /// <summary>
    /// An unknown name, or a missing data component, becomes -1, which no clip has. The call then
    /// takes the path of a missing clip and still raises both events.
    /// </summary>
    public void PlayFromFrame(string name, int frame, bool playInReverse = false)
        => PlayFromFrame(Alive(_animationData) ? _animationData.GetClipIdByName(name) : -1, frame, playInReverse);

    /// <summary>A clip that isn't there begins and ends at once.</summary>
    public void PlayFromFrame(int clipId, int frame, bool playInReverse = false)
    {
        ClipId = clipId;
        Guard.Raise(AnimationStarted, this, ClipId);
        // ClipId is read again instead of the parameter, so a listener that changed it during the
        // start event decides which clip is looked up.
        if (FindClip(ClipId) is not { } clip)
        {
            OnAnimationCompleted();
            return;
        }
        // The behaviour's Play reads CurrentClip from this sprite, so the field has to be set
        // before that call.
        _currentClip = clip;
        // A behaviour whose name fits the wrap mode is used again; its Play resets the time and
        // direction. A custom one stays whatever the clip's mode.
        if (!_isUsingCustomBehaviour && IsCurrentBehaviourDifferentThen(clip.CurrentWrapMode))
        {
            SetBehaviour(GetBehaviour(clip.CurrentWrapMode));
        }
        _currentBehaviour.Play(frame, playInReverse);
    }

    public void Pause() => _currentBehaviour?.Pause();

    public void Resume() => _currentBehaviour?.Resume();

    /// <summary>
    /// The behaviour lets go of its clip without raising AnimationComplete, and the sprite's own
    /// CurrentClip stays set. Only a clip that runs to its end clears it.
    /// </summary>
    public void Stop() => _currentBehaviour?.Stop();

    /// <param name="ratio">From 0 for the beginning of the clip to 1 for its end.</param>
    public void SetRatio(float ratio)
    {
        if (_currentBehaviour is not null && _currentClip is not null)
        {
            // Ratio 0.5 of eight pictures gives time 4 and shows picture 4. Ratio 1 gives time 8:
            // the setter shows picture 7 but keeps the 8, so a clip that plays once ends at the
            // next update.
            _currentBehaviour.ClipTime = Math.Clamp(ratio, 0, 1) * _currentClip.ClipFrames.Count;
        }
    }

    /// <summary>Plays all clips in this way instead of their own.</summary>
    public void SetCustomBehaviourForAllAnimations(RodedSpriteAnimationBehaviour behaviour)
    {
        SetBehaviour(behaviour);
        _isUsingCustomBehaviour = true;
    }

    public void RemoveCustomBehaviour()
    {
        // With no behaviour left, nothing advances until the next Play, which creates one for the
        // clip's wrap mode.
        if (_isUsingCustomBehaviour)
        {
            (_currentBehaviour, _isUsingCustomBehaviour) = (null, false);
        }
    }

    /// <summary>
    /// Behaviours are told apart by name, not by type, since one class serves both PingPong and
    /// PingPongOnce. With no behaviour the name is null, which differs from each mode.
    /// </summary>
    public bool IsCurrentBehaviourDifferentThen(RodedSpriteAnimationWrapMode wrapMode) => _currentBehaviour?.BehaviourName != wrapMode.ToString();

    public void TriggerFrameEvent(int frameIndex) => Guard.Raise(AnimationEvent, heard => heard(this, _currentClip, _currentClip.ClipFrames[frameIndex], frameIndex));

    public void OnAnimationCompleted()
    {
        Guard.Raise(AnimationComplete, this, ClipId);
        // A listener may have begun the next one.
        if (!IsPlaying)
        {
            _currentClip = null;
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // The handler pauses and resumes this sprite together with the game; an existing one is
        // used again.
        SceneObject.GetOrAddComponent<RodedAnimatedSpritePauseHandler>();
    }

    protected override void OnFirstFrame()
    {
        if (_playAutomaticallyOnStart)
        {
            Play(_clipId, _playReverseOnStart);
        }
    }

    protected override void OnFrame() => _currentBehaviour?.Update();

    /// <summary>
    /// Loop has no case of its own: it and any undefined value fall to the last arm.
    /// </summary>
    protected virtual RodedSpriteAnimationBehaviour GetBehaviour(RodedSpriteAnimationWrapMode wrapMode) => wrapMode switch
    {
        RodedSpriteAnimationWrapMode.Once => new RodedSpriteAnimationBehaviourPlayOnce(),
        RodedSpriteAnimationWrapMode.PingPong => new RodedSpriteAnimationBehaviourPingPong(looping: true),
        RodedSpriteAnimationWrapMode.PingPongOnce => new RodedSpriteAnimationBehaviourPingPong(looping: false),
        RodedSpriteAnimationWrapMode.Single => new RodedSpriteAnimationBehaviourSingleFrame(),
        _ => new RodedSpriteAnimationBehaviourPlayLoop(),
    };

    private RodedSpriteAnimationClip FindClip(int id)
        => Alive(_animationData) && id >= 0 && id < _animationData.AnimationClips.Count ? _animationData.AnimationClips[id] : null;

    private void SetBehaviour(RodedSpriteAnimationBehaviour behaviour)
    {
        // The behaviour shows pictures and reports through this reference, so it must be set
        // before its Play runs.
        _currentBehaviour = behaviour;
        behaviour.AnimatedSprite = this;
    }
}
