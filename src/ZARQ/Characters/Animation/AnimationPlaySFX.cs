using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Audio;

namespace ZARQ.Characters.Animation;

/// <summary>Lets a state be heard: one sound at its start or in each round, others at their moment, or a loop.</summary>
public class AnimationPlaySFX : LoopableStateBehaviour
{
    [Authored]
    protected bool m_PlayRandomSfxAsUi;

    [Authored]
    protected bool m_PlayRandomSFXAs3D;

    [Authored]
    protected float m_3DRange = 15;

    /// <summary>One of these.</summary>
    [Authored]
    protected List<string> m_RandomSFX = [];

    [Authored]
    protected bool m_PlayRandomSFXEveryLoop;

    [Authored]
    protected float m_RandomSFXDelay;

    [Authored]
    protected ZARQAudioManager.sSFXTrigger[] m_TimedSFXs = [];

    [Authored]
    protected float m_Volume = 1;

    [Authored]
    protected bool _disabled;

    [Authored]
    protected string _stateID = "";

    [Authored]
    protected bool _loopSfx;

    [Authored]
    protected bool _is3D;

    /// <summary>What is heard before, during and after the loop.</summary>
    [Authored]
    protected string _start = "";

    [Authored]
    protected string _loop = "";

    [Authored]
    protected string _end = "";

    /// <summary>{0} is the animated object's name.</summary>
    [Authored]
    protected string _sfxTag = "";

    public bool Disabled
    {
        get => _disabled;
        set => _disabled = value;
    }

    public string StateID => _stateID;
}
