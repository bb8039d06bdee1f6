using System.Collections;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Frame;
using Engine.Motion;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A bed whose flowers grow while they are watered, and then celebrate, each bed in its own way.</summary>
public sealed class FloralBedController : WorldObjectInteractionController, ILockable
{
    private const string RATIO_PARAMETER = "Ratio";
    private const string POP_TRIGGER = "Pop";
    private const string PARTICLE_INDEX_SAVE_KEY = "Index";

    // The beds take turns.
    private static int m_NextParticleSystemIndex;

    [Authored]
    private Animator m_FloralBedAnimator;

    [Authored]
    private List<ParticleEmitter> m_CompletedParticleSystems = [];

    private int m_SelectedParticleSystemIndex = -1;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        worldObject.GetController<LockedItemController>()?.RegisterLockable(this);
        SetFlowerGrowthRatio(0, snap: false);
    }

    public override Hashtable Serialize()
    {
        var data = base.Serialize();
        if (IsInteractionDone)
        {
            data ??= [];
            data[PARTICLE_INDEX_SAVE_KEY] = m_SelectedParticleSystemIndex;
        }
        return data;
    }

    public override void Deserialize(Hashtable data)
    {
        if (data[PARTICLE_INDEX_SAVE_KEY] is int index && index < m_CompletedParticleSystems.Count)
        {
            m_SelectedParticleSystemIndex = index;
        }
        base.Deserialize(data);
    }

    public override void Cancel()
    {
        base.Cancel();
        SetFlowerGrowthRatio(0, snap: false);
    }

    public void OnUnlockPayoffComplete()
    {
    }

    /// <param name="ratio">1 is in full bloom.</param>
    /// <param name="snap">It has been so before, and nothing pops.</param>
    public void SetFlowerGrowthRatio(float ratio, bool snap)
    {
        IfAlive(m_FloralBedAnimator)?.SetFloat(RATIO_PARAMETER, ratio);
        if (ratio < 1)
        {
            return;
        }
        if (!snap)
        {
            IfAlive(m_FloralBedAnimator)?.SetTrigger(POP_TRIGGER);
        }
        if (m_CompletedParticleSystems.Count == 0)
        {
            return;
        }
        if (m_SelectedParticleSystemIndex < 0)
        {
            m_SelectedParticleSystemIndex = m_NextParticleSystemIndex % m_CompletedParticleSystems.Count;
            m_NextParticleSystemIndex = (m_SelectedParticleSystemIndex + 1) % m_CompletedParticleSystems.Count;
        }
        IfAlive(m_CompletedParticleSystems[m_SelectedParticleSystemIndex])?.Play();
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Reset() => m_NextParticleSystemIndex = 0;
}
