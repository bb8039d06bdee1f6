/*
 * Plays m_AudioToPlay through the shared AudioManager at volume 1 whenever it is activated, after
 * the base class has activated.
 */
using Engine.Objects;
using Roded.Audio;

namespace ZARQ.WorldObjects;

/// <summary>Plays a sound when its state begins.</summary>
public class PlayAudioBehaviour : WorldObjectBehavior
{
    [Authored]
    protected string m_AudioToPlay = "";

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        AudioManager.Instance.PlaySFX(m_AudioToPlay, volume: 1);
    }
}
