using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets a hen peck now and then, whenever its clip gives it an occasion.</summary>
public class ChickenAnimationListener : SceneComponent
{
    public const string PECK_ANIMATION_TRIGGER = "Peck";
    public const string PECK_SEQUENCE_ANIMATION_TRIGGER = "PeckSequence";

    [Authored]
    protected bool m_IsPeckEnabled = true;

    /// <summary>The chance that the hen pecks, from 0 to 1.</summary>
    [Authored]
    protected float m_PeckAnimationOdds = 0.4f;

    [Authored]
    protected Animator m_Animator;

    public bool IsPeckEnabled
    {
        get => m_IsPeckEnabled;
        set => m_IsPeckEnabled = value;
    }

    /// <summary>Called by clips.</summary>
    public void TryPeck()
    {
        if (m_IsPeckEnabled && SharedRandom.Value <= m_PeckAnimationOdds)
        {
            IfAlive(m_Animator)?.SetTrigger(SharedRandom.Value > 0.5f ? PECK_ANIMATION_TRIGGER : PECK_SEQUENCE_ANIMATION_TRIGGER);
        }
    }
}
