using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>The hammer and the screwdriver that a vehicle can put out.</summary>
public class RepairToolController : BaseCharacterController
{
    public enum eRepairToolType
    {
        None = -1,
        Hammer = 0,
        Screwdriver = 1,
    }

    public const float DEFAULT_ANIMATION_SPEED = 1;

    public const string ANIMATION_SPEED_KEY = "{0}RepairSpeedMultiplier";

    [Authored]
    protected List<RepairToolData> m_RepairTools = [];

    public void DeployTool(eRepairToolType toolType, Action onToolDeployed)
    {
    }

    public void RetractTool(eRepairToolType toolType)
    {
    }

    public void SetAnimationSpeed(float speed, eRepairToolType toolType)
    {
    }
}

/// <summary>One repair tool of a vehicle and how it comes and goes.</summary>
[Serializable]
public sealed class RepairToolData
{
    public RepairToolController.eRepairToolType m_RepairToolType;
    public Renderer m_ToolVisual;
    public string m_StartAnimationEvent;
    public string m_EndAnimationEvent;
}
