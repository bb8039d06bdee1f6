using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Grumo's arm with a drill on one side and a claw on the other.</summary>
public sealed class GrumoDrillClawController : BaseCharacterController
{
    /// <summary>The arm's animation knows these by their numbers.</summary>
    public enum eDrillClawStatus
    {
        NONE = 0,
        DRILL_GROUND = 1,
        DRILL_PECK = 2,
        CLAW = 3,
    }

    private const string OPEN_STATE_ID = "Open";
    private const string CLOSE_STATE_ID = "Close";
    private const string TOOL_ID = "ToolID";

    [Authored, Needed]
    private AnimationController m_AnimationController;

    [Authored, Needed]
    private SceneObject m_Claw;

    [Authored, Needed]
    private SceneObject m_Drill;

    [Authored]
    private List<ParticleEmitter> m_SwitchParticles = [];

    private eDrillClawStatus m_CurrentStatus;
    private eDrillClawStatus m_TargetStatus;
    private Action m_OnToolOpened;

    /// <summary>The tool is out.</summary>
    public event Action OnToolOpenedCallback { add => Handlers.AddOnce(ref m_OnToolOpened, value); remove => m_OnToolOpened -= value; }

    [AliveOrNull]
    public AnimationController AnimationController => m_AnimationController;

    /// <summary>The tool that is out; none while it is being changed.</summary>
    public eDrillClawStatus CurrentStatus => m_CurrentStatus;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        CloseTool();
        m_AnimationController.Initialize(null);
        m_AnimationController.OnAnimationExited += OnAnimationExited;
    }

    public override void Dispose()
    {
        base.Dispose();
        m_AnimationController.OnAnimationExited -= OnAnimationExited;
        m_AnimationController.Dispose();
        m_OnToolOpened = null;
    }

    /// <summary>Takes a tool out. Does nothing while tools are being changed.</summary>
    public void Show(eDrillClawStatus status)
    {
        if (m_TargetStatus != eDrillClawStatus.NONE)
        {
            return;
        }
        m_SwitchParticles.ForEach(static particles => particles.Play());
        m_Drill.SetActive(status is eDrillClawStatus.DRILL_GROUND or eDrillClawStatus.DRILL_PECK);
        m_Claw.SetActive(status is eDrillClawStatus.CLAW);
        m_CurrentStatus = eDrillClawStatus.NONE;
        SetTarget(status);
    }

    public void Hide() => SetTarget(eDrillClawStatus.NONE);

    private void SetTarget(eDrillClawStatus status)
    {
        m_TargetStatus = status;
        m_AnimationController.Animator.SetInt(TOOL_ID, (int)status);
    }

    private void OnAnimationExited(string stateId)
    {
        if (stateId == CLOSE_STATE_ID)
        {
            // If a tool was requested meanwhile, it comes out at once.
            if (m_TargetStatus == eDrillClawStatus.NONE)
            {
                CloseTool();
            }
        }
        else if (stateId == OPEN_STATE_ID)
        {
            Guard.Raise(m_OnToolOpened);
            m_CurrentStatus = m_TargetStatus;
        }
    }

    private void CloseTool()
    {
        m_Claw.SetActive(false);
        m_Drill.SetActive(false);
        m_CurrentStatus = m_TargetStatus = eDrillClawStatus.NONE;
    }
}
