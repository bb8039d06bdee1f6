using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using Roded.Patterns.Observer;

namespace Roded.Animation;

/// <summary>What happens at the end of a clip; stored content knows them by these numbers.</summary>
public enum AnimationWrapMode
{
    Default = 0,
    Once = 1,
    Loop = 2,
    PingPong = 4,
    ClampForever = 8,
}

/// <summary>What can be said about a play. The types of the values stand beside them.</summary>
public enum AnimationParameters
{
    /// <summary>A bool: flow into the clip instead of breaking into it.</summary>
    Crossfade = 0,

    /// <summary>A float, in seconds.</summary>
    CrossfadeDuration = 1,

    /// <summary>A bool: wait for the end of the clip that plays.</summary>
    Queue = 2,

    /// <summary>A float.</summary>
    Speed = 3,

    /// <summary>An <see cref="AnimationWrapMode"/>.</summary>
    WrapMode = 4,

    /// <summary>A bool: false keeps what is queued.</summary>
    ClearQueue = 5,

    /// <summary>An <see cref="Action{T}"/> of string, called with the clip's name when it ends or is replaced.</summary>
    ClipEndedCallback = 6,

    /// <summary>A string: the name that is told as ended when this play starts.</summary>
    LastAnimationName = 7,
}

/// <summary>
/// Plays clips by their names on the animator of its object or beneath it: queued, looped, to and fro, and an idle clip when
/// nothing else is to do. Clips that the animator doesn't know can be added while the game runs.
/// </summary>
public sealed class RodedAnimator : Subject
{
    /// <summary>What observers hear, each with this object and the clip's name.</summary>
    public const string OnPlayAnimation = "ON_PLAY_ANIMATION";
    public const string OnAnimationEnded = "ON_ANIMATION_ENDED";
    public const string OnAnimationDestroyed = "ON_ANIMATION_DESTROYED";

    /// <summary>The names of the states that wait for clips to be added.</summary>
    public const string RuntimeClipNameFormat = "Custom{0:D3}";

    public const string SpeedParameterId = "__Speed__";
    public const string OnAnimationStartCallbackName = "OnAnimationClipStart";
    public const string OnAnimationEndCallbackName = "OnAnimationClipEnd";

    /// <summary>The idle clips.</summary>
    public List<AnimationClip> DefaultAnimations { get; set; } = [];

    /// <summary>Played when it is switched on, instead of an idle clip.</summary>
    public AnimationClip EnabledAnimation { get; set; }

    /// <summary>Plays an idle clip whenever there is nothing else.</summary>
    public bool PlayAutomatically { get; set; }

    /// <summary>Setting it counts for the current play only.</summary>
    public AnimationWrapMode CurrentWrapMode { get; set; }

    public float Speed { get; set; } = 1;

    public IReadOnlyList<AnimationClip> AllAnimations => [];

    public bool IsRootActive => true;

    /// <summary>Empty when there is none.</summary>
    public string CurrentAnimation => "";

    public bool IsRuntimeControllerNull => true;

    public void Play(string clipName, Dictionary<AnimationParameters, object> parameters = null)
    {
    }

    public void PlayAnimationClip(AnimationClip clip, Dictionary<AnimationParameters, object> parameters = null, bool autoAddMissingClips = false)
    {
    }

    public void Stop(Dictionary<AnimationParameters, object> parameters = null)
    {
    }

    public void PlayDefaultAnimation()
    {
    }

    public void PlayEnabledAnimation()
    {
    }

    public void AddAnimationClip(AnimationClip clip)
    {
    }

    public void RemoveAnimationClip(string clipName)
    {
    }

    [AliveOrNull]
    public AnimationClip GetAnimationClip(string clipName, bool inChildren = false) => null;

    public bool HasAnimation(string clipName) => false;

    public bool HasAnimationClip(AnimationClip clip) => false;

    public IReadOnlyList<AnimationClip> GetAnimationClips() => null;

    /// <summary>In seconds; 0 when there is no clip of that name.</summary>
    public float GetAnimationClipLength(string clipName) => 0;

    public bool IsPlaying() => false;

    public bool IsPlaying(string clipName) => false;

    public void SetIdleAnimations(List<AnimationClip> clips, Dictionary<AnimationParameters, object> parameters = null)
    {
    }

    public void SetIdleAnimations(List<string> clipNames, Dictionary<AnimationParameters, object> parameters = null)
    {
    }

    public void SetAnimationController(AnimatorController controller)
    {
    }

    public void PauseAnimation()
    {
    }

    public void ResumeAnimation()
    {
    }

    public void ToggleRoot(bool isActive)
    {
    }
}
