using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Minigames.GRIQ;

/// <summary>Plays the splash of a whale that falls into the water. Films call this.</summary>
public sealed class GRIQVFXController : SceneComponent
{
    [Authored]
    private ParticleEmitter m_WhaleLandingSplashParticles;

    public void PlayWhaleLandingSplashParticles() => IfAlive(m_WhaleLandingSplashParticles)?.Play();
}
