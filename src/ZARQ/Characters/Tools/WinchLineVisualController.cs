using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>A line that can be fastened to things but carries nothing.</summary>
public class WinchLineVisualController : BaseCharacterController, IWinchLineVisual
{
    /// <summary>Seconds that the hook takes for each of its ways.</summary>
    public const float SEQUENCE_DURATION = 0.25f;

    [Authored]
    protected LineRenderer m_LineRenderer;

    [Authored]
    protected Transform m_WinchObject;

    /// <summary>Said when the hook flies.</summary>
    [Authored]
    protected string m_FakeWinchVO;

    [Authored]
    protected List<ParticleEmitter> m_MuzzleFlashParticles = [];

    [Authored]
    protected string m_WinchActivateSFX = "ZARQ_Spec_WinchActivate";

    public virtual event Action OnComplete
    {
        add { }
        remove { }
    }

    public virtual void Attach(WorldObjectAttachInteractionController attachController, Transform customRotateTowardAnchor, bool updateAttach)
    {
    }

    public virtual void Detach()
    {
    }

    protected virtual void OnTargetFaced()
    {
    }

    protected virtual void RetractWinch()
    {
    }

    protected virtual void DoCharacterAttachSequence()
    {
    }

    protected virtual void DoCharacterDetachSequence()
    {
    }

    protected virtual void WinchGoToObject()
    {
    }

    protected virtual void PlayAttachSFX()
    {
    }
}
