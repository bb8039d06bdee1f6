using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>The object rises, bobs and turns, so that everybody sees it can be taken.</summary>
public class FloatingBehaviour : HintBehaviour, ILockable
{
    [Authored]
    protected Transform m_OverrideAnchorToMove;

    [Authored]
    protected Transform m_FloatingPositionAnchor;

    /// <summary>Degrees a second.</summary>
    [Authored]
    protected float m_RotateSpeed = 40;

    /// <summary>Seconds for one way up or down.</summary>
    [Authored]
    protected float m_HoverSpeed = 1;

    [Authored]
    protected float m_HoverHeight = 0.25f;

    [Authored]
    protected bool _ResetPositionOnDeactivate;

    [Authored]
    protected List<ParticleEmitter> m_HoverParticles = [];

    public void OnUnlockPayoffComplete()
    {
    }
}
