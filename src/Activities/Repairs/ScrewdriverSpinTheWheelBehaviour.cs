using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.UI;
using static ZARQ.Characters.RepairToolController;

namespace ZARQ.WorldObjects;

/// <summary>The pup turns a screwdriver for as long as the player turns the wheel.</summary>
public class ScrewdriverSpinTheWheelBehaviour : SpinTheWheelBehaviour
{
    private const float DEFAULT_ANIMATION_SPEED = 1;

    /// <summary>Below this the screwdriver counts as standing still.</summary>
    private const float STANDING_SPEED = 0.1f;

    [Authored]
    private List<RepairAnimatorToBrokenStatePair> m_RepairAnimatorToBrokenStatePairs = [];

    private RepairToolController m_RepairToolController;
    private float m_CurrentAnimationMultiplier;

    public override void OnCancel()
    {
        base.OnCancel();
        RepairAnimatorToBrokenStatePair.Break(m_RepairAnimatorToBrokenStatePairs);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        SetSpeed(0);
        IfAlive(m_RepairToolController)?.RetractTool(eRepairToolType.Screwdriver);
        m_RepairToolController = null;
    }

    // The wheel comes once the screwdriver is out, and keeps its own hints.
    protected override void OnSpinningWheelLoaded(UIHandler handler)
    {
        SpinTheWheelUIHandler?.OnRatioUpdateAction += OnWheelRatioUpdate;
        m_RepairToolController = Pup?.GetCharacterController<RepairToolController>();
        SetSpeed(0);
        IfAlive(m_RepairToolController)?.DeployTool(eRepairToolType.Screwdriver, OnScrewdriverDeployed);
    }

    protected override void OnNoTouchTimerDone()
    {
        base.OnNoTouchTimerDone();
        SetSpeed(0);
    }

    protected override void OnWheelRatioUpdate(float ratio)
    {
        if (m_CurrentAnimationMultiplier < STANDING_SPEED)
        {
            SetSpeed(DEFAULT_ANIMATION_SPEED);
        }
        base.OnWheelRatioUpdate(ratio);
    }

    private void OnScrewdriverDeployed() => SpinTheWheelUIHandler?.Show(false);

    private void SetSpeed(float speed)
    {
        m_CurrentAnimationMultiplier = speed;
        IfAlive(m_RepairToolController)?.SetAnimationSpeed(speed, eRepairToolType.Screwdriver);
    }
}
