using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Birds in a bird house, and the notes they sing.</summary>
public class BirdHouseController : AnimationController
{
    public const string IDLE = "Chirp";
    public const string DANCE = "Dance";
    public const string FLY = "Fly";

    [Authored]
    protected ParticleEmitter m_SingingParticles;

    public void PlaySingingParticles() => m_SingingParticles.Play();

    public void StopSingingParticles() => m_SingingParticles.Stop(clear: true);
}
