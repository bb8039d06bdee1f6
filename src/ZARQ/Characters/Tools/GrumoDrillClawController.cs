using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Grumo's arm with a drill on one side and a claw on the other.</summary>
public class GrumoDrillClawController : BaseCharacterController
{
    /// <summary>The arm's animation knows these by their numbers.</summary>
    public enum eDrillClawStatus
    {
        NONE = 0,
        DRILL_GROUND = 1,
        DRILL_PECK = 2,
        CLAW = 3,
    }

    protected const string OPEN_STATE_ID = "Open";
    protected const string CLOSE_STATE_ID = "Close";
    protected const string TOOL_ID = "ToolID";

    [Authored]
    protected AnimationController m_AnimationController;

    [Authored]
    protected SceneObject m_Claw;

    [Authored]
    protected SceneObject m_Drill;

    [Authored]
    protected List<ParticleEmitter> m_SwitchParticles = [];

    /// <summary>The tool is out.</summary>
    public event Action OnToolOpenedCallback
    {
        add { }
        remove { }
    }

    [AliveOrNull]
    public AnimationController AnimationController => m_AnimationController;

    public void Show(eDrillClawStatus status)
    {
    }

    public void Hide()
    {
    }
}
