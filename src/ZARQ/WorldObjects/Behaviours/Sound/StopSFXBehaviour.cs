using Engine.Objects;
using Roded.Audio;

namespace ZARQ.WorldObjects;

/// <summary>Ends a sound or a loop.</summary>
public class StopSFXBehaviour : WorldObjectBehavior
{
    /// <summary>A sound, or the tag of a loop.</summary>
    [Authored]
    protected string m_SFXName = "";

    /// <summary>The loop breaks off at once, without its end.</summary>
    [Authored]
    protected bool m_StopLoop;

    /// <summary>Plays the end of the loop instead of cutting it off.</summary>
    [Authored]
    protected bool m_EndLoop;

    [Authored]
    private bool _fadeOut;

    /// <summary>Stops the loop of this behaviour instead.</summary>
    [Authored]
    private PlaySFXBehaviour _loopingSFXBehaviour;

    [Authored]
    protected bool m_StopSFXOnActivate = true;

    [Authored]
    protected bool m_StopSFXOnDeactivate;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (m_StopSFXOnActivate)
        {
            TriggerBehavior();
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (m_StopSFXOnDeactivate)
        {
            TriggerBehavior();
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (AudioManager.Existing is not { } audio)
        {
            return;
        }
        if (m_StopLoop)
        {
            audio.RemoveLoopingSFX(m_SFXName);
        }
        else if (m_EndLoop)
        {
            var tag = Alive(_loopingSFXBehaviour) ? _loopingSFXBehaviour.CurrentLoopingTag : m_SFXName;
            if (!string.IsNullOrEmpty(tag))
            {
                audio.StopLoopingSFX(tag, _fadeOut);
            }
        }
        else if (!string.IsNullOrEmpty(m_SFXName))
        {
            ZARQAudioManager.Instance?.StopSFX(m_SFXName);
        }
    }
}
