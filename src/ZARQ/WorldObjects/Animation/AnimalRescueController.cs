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

    public void PlayHeartParticles()
    {
    }

    public void StopHeartParticles()
    {
    }

    public void PlayBearRescuedSFX()
    {
    }

    public void HideAnimal()
    {
    }
}
