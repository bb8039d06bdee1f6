using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>An animal that is stuck, calls for help and is happy afterwards.</summary>
public class AnimalRescueController : AnimationController
{
    public const string IDLE = "Idle";
    public const string CALL_ATTENTION = "CallAttention";

    [Authored]
    protected SceneObject m_animalRoot;

    [Authored]
    protected ParticleEmitter m_HeartParticles;

    public void PlayHeartParticles() => IfAlive(m_HeartParticles)?.Play();

    public void StopHeartParticles() => IfAlive(m_HeartParticles)?.Stop(clear: true);

    public void PlayBearRescuedSFX()
        => ZARQAudioManager.Existing?.TryPlay3DSFXUnderTransform(SceneObject, ZARQAudioManager.eSfxType.SFX, m_animalRoot.Transform, "ZARQ_KQ_BearRescued");

    public void HideAnimal() => m_animalRoot.SetActive(false);
}
