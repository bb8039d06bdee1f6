using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>The thanks for a rescue, with particles and a sound. The pup that did it must still be there.</summary>
public abstract class RescuePayoffBehaviour : WorldObjectPayoffBehaviour
{
    protected const string PRAISE_VO = "KESTAN_REACTIONS_PRAISE_RANDOM";

    [Authored]
    protected List<ParticleEmitter> m_GenericPayoffFxs = [];

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (!Alive(Pup))
        {
            return;
        }
        ShowThanks();
        m_GenericPayoffFxs.ForEach(static particles => IfAlive(particles)?.Play());
        SpeakPraise();
        ZARQAudioManager.Instance?.PlaySFXWithMusicDucking("ZARQ_UI_RequestComplete");
        OnPayoffDone();
    }

    protected abstract void ShowThanks();

    protected virtual void SpeakPraise()
    {
    }
}
