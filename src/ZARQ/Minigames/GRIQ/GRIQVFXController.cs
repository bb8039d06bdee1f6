using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Minigames.GRIQ;

/// <summary>The splash of a whale who lands. Called by films.</summary>
public sealed class GRIQVFXController : SceneComponent
{
    [Authored]
    private ParticleEmitter m_WhaleLandingSplashParticles;

    public void PlayWhaleLandingSplashParticles() => IfAlive(m_WhaleLandingSplashParticles)?.Play();
}
