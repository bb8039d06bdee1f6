using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.UI;

/// <summary>Lets something fly about while it is shown.</summary>
public class ParticlesUIHandler : LoadableUIHandler
{
    [Authored]
    protected ParticleEmitter m_ParticleSystem;
}
