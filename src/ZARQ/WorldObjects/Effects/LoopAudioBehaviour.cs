using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A sound from where the object stands that goes on until it is stopped.</summary>
public class LoopAudioBehaviour : WorldObjectBehavior
{
    /// <summary>By which it is stopped again.</summary>
    [Authored]
    protected string m_AudioID = "";

    [Authored]
    protected string m_LoopStartAudio = "";

    [Authored]
    protected string m_LoopAudio = "";

    [Authored]
    protected string m_LoopEndAudio = "";

    [Authored]
    protected float m_3DRange = 15;

    [Authored]
    protected bool m_PlayOnInitialize;

    [Authored]
    protected bool m_StopOnDeactivate;
}
