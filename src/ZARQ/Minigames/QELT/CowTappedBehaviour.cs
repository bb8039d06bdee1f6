using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using ZARQ.Services;
using ZARQ.Services.Minigames;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.QELT;

/// <summary>Shows that the cow was found, and lets Lirra count her.</summary>
public sealed class CowTappedBehaviour : WorldObjectBehavior
{
    private static readonly string[] COW_SPOTTED_SFX = ["ZARQ_QELT_CowSpot_1", "ZARQ_QELT_CowSpot_2", "ZARQ_QELT_CowSpot_3"];

    [Authored]
    private ParticleEmitter m_ParticleSystem;

    /// <summary>Comes a little nearer to the eye, so that nothing hides it.</summary>
    [Authored]
    private Transform m_ParticleTransform;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_IsBehaviourActive = true;
        AudioManager.Existing?.PlaySFX(COW_SPOTTED_SFX.GetRandomValue(null));
        if (Alive(m_ParticleTransform) && Locator.Get<MinigameCameraService>()?.MainCamera is { } eye)
        {
            m_ParticleTransform.Position += (eye.Transform.Position - m_ParticleTransform.Position).Normalized;
        }
        IfAlive(m_ParticleSystem)?.Play();
        if (CurrentWorldObject is { } cow)
        {
            cow.GetController<CowObjectController>()?.OnFound();
            Pup?.CharacterBehaviourHandler?.ProcessBehaviours(cow);
            DropOntoAllFours(cow.Transform);
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        m_IsBehaviourActive = false;
    }

    // A cow that stands on two legs turns onto all fours before it flies off.
    private void DropOntoAllFours(Transform cow)
    {
        if (cow.Up.Y < 0.5f)
        {
            var dropping = cow.TweenRotation(Quaternion.Look(new Vector3(-cow.Up.X, 0, -cow.Up.Z)), 0.45f).WithEase(Ease.OutBack);
            AtEnd(() => dropping.Kill());
        }
    }
}
