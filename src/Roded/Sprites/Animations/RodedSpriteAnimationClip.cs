/*
 * Holds the ordered pictures of a clip with its speed and wrap mode. RodedAnimatedSprite picks a
 * behaviour by the wrap mode, and the behaviour moves through ClipFrames at Fps. ClipLength counts
 * one pass, so the way back of a ping-pong clip isn't in it.
 */
using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Sprites.Animations;

/// <summary>
/// The member names matter: behaviours take theirs from them by nameof, and the sprite compares
/// those with ToString().
/// </summary>
public enum RodedSpriteAnimationWrapMode
{
    Loop = 0,
    Once = 1,
    PingPong = 2,
    PingPongOnce = 3,
    Single = 4,
}

/// <summary>Pictures that are shown one after another. A clip needs at least one to be played.</summary>
[Serializable]
public sealed class RodedSpriteAnimationClip
{
    [Authored]
    private List<RodedSpriteAnimationFrame> _clipFrames = [];

    [Authored]
    private string _clipName = "";

    /// <summary>
    /// Clip time grows by Clock.Delta times this value; at 24, twelve pictures pass in half a
    /// second.
    /// </summary>
    [Authored]
    private float _fps = 24;

    // For tools; playing doesn't heed them.
    [Authored]
    private int _loopIndexStart;

    [Authored]
    private int _numberOfFrameToIncrementBy = 1;

    [Authored]
    private RodedSpriteAnimationWrapMode _wrapMode = RodedSpriteAnimationWrapMode.Loop;

    public List<RodedSpriteAnimationFrame> ClipFrames => _clipFrames;

    public string ClipName
    {
        get => _clipName;
        set => _clipName = value;
    }

    /// <summary>Pictures a second.</summary>
    public float Fps
    {
        get => _fps;
        set => _fps = value;
    }

    public int LoopIndexStart
    {
        get => _loopIndexStart;
        set => _loopIndexStart = value;
    }

    public int NumberOfFrameToIncrementBy
    {
        get => _numberOfFrameToIncrementBy;
        set => _numberOfFrameToIncrementBy = value;
    }

    public RodedSpriteAnimationWrapMode CurrentWrapMode
    {
        get => _wrapMode;
        set => _wrapMode = value;
    }

    /// <summary>In seconds.</summary>
    public float ClipLength => _clipFrames.Count / _fps;
}
