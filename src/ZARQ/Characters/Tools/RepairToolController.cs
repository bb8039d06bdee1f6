using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Audio;

namespace ZARQ.Characters;

/// <summary>The hammer and the screwdriver that a vehicle can put out.</summary>
public sealed class RepairToolController : BaseCharacterController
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
    private List<RepairToolData> m_RepairTools = [];

    private CharacterAnimationController m_CharacterAnimationController;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_CharacterAnimationController = character.GetCharacterController<CharacterAnimationController>();
    }

    public override void Dispose()
    {
        base.Dispose();
        m_CharacterAnimationController = null;
    }

    public void DeployTool(eRepairToolType toolType, Action onToolDeployed)
    {
        if (Find(toolType) is not { } tool || !Alive(m_CharacterAnimationController))
        {
            return;
        }
        m_RepairTools.ForEach(known => known.m_ToolVisual.ComponentEnabled = known.m_RepairToolType == toolType);
        m_CharacterAnimationController.TriggerAnimationEvent(tool.m_StartAnimationEvent, onToolDeployed);
        SFX.Play("ZARQ_QM_MultitoolOut");
    }

    public void RetractTool(eRepairToolType toolType)
    {
        if (Find(toolType) is { } tool && Alive(m_CharacterAnimationController))
        {
            m_CharacterAnimationController.ClearAnimationEventCallbacks(tool.m_StartAnimationEvent);
            m_CharacterAnimationController.TriggerAnimationEvent(tool.m_EndAnimationEvent);
        }
    }

    /// <param name="speed">1 is the usual one.</param>
    public void SetAnimationSpeed(float speed, eRepairToolType toolType)
        => IfAlive(m_CharacterAnimationController)?.SetAnimatorFloat(string.Format(ANIMATION_SPEED_KEY, toolType), speed);

    private RepairToolData Find(eRepairToolType toolType) => m_RepairTools.Find(tool => tool.m_RepairToolType == toolType);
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
