using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.UI;

/// <summary>Lets something fly about while it is shown.</summary>
public class ParticlesUIHandler : LoadableUIHandler
{
    [Authored]
    protected ParticleEmitter m_ParticleSystem;

    public override void Show(bool snap)
    {
        base.Show(snap);
        IfAlive(m_ParticleSystem)?.Play();
    }

    public override void Hide(bool snap)
    {
        base.Hide(snap);
        IfAlive(m_ParticleSystem)?.Stop();
    }
}
