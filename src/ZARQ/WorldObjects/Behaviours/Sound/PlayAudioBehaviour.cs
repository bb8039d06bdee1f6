using Engine.Objects;
using ZARQ.Audio;

namespace ZARQ.WorldObjects;

/// <summary>Plays a sound when its state begins.</summary>
public class PlayAudioBehaviour : WorldObjectBehavior
{
    [Authored]
    protected string m_AudioToPlay = "";

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        SFX.Play(m_AudioToPlay);
    }
}
