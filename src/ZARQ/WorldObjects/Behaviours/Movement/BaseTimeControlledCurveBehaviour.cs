using Engine;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A speed that each trigger raises and that falls with time, for things that are pushed, spun or blown.</summary>
public class BaseTimeControlledCurveBehaviour : WorldObjectBehavior
{
    [Authored]
    protected Curve m_SpeedCurve = Curve.EaseInOut(0, 0, 1, 1);

    [Authored]
    protected float m_SpeedCurveScaler = 0.75f;

    [Authored]
    protected float m_StartingCurveRatio = 0.5f;

    [Authored]
    protected bool m_AdjustCurveRatioOverTime = true;

    [Authored]
    protected float m_CurveRatioChangePerSecond = -0.5f;

    [Authored]
    protected bool m_AdjustCurveRatioOnTrigger = true;

    [Authored]
    protected bool m_SetToMaxCurveRatioOnTrigger = true;

    [Authored]
    protected float m_CurveRatioIncreasePerTrigger = 0.25f;

    /// <summary>The increase is one for a second.</summary>
    [Authored]
    protected bool _addDeltaTimeToIncrease;

    [Authored]
    protected bool m_ResetOnActivate = true;

    [Authored]
    protected bool m_ResetOnDeactivate;

    [Authored]
    protected AnimationController m_AnimationController;

    [Authored]
    protected string m_AnimationParameterName = "Speed";

    protected float m_CurrentCurveRatio;

    public float CurrentCurveValue => m_SpeedCurve.Evaluate(m_CurrentCurveRatio) * m_SpeedCurveScaler;

    public bool AdjustCurveRatioOverTime
    {
        set => m_AdjustCurveRatioOverTime = value;
    }

    public float CurveRatioChangePerSecond
    {
        set => m_CurveRatioChangePerSecond = value;
    }

    public bool AdjustCurveRatioOnTrigger
    {
        set => m_AdjustCurveRatioOnTrigger = value;
    }

    public bool SetToMaxRatioOnTrigger
    {
        set => m_SetToMaxCurveRatioOnTrigger = value;
    }

    public float CurveRatioIncreasePerTrigger
    {
        set => m_CurveRatioIncreasePerTrigger = value;
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (m_ResetOnActivate)
        {
            ResetValues();
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (m_ResetOnDeactivate)
        {
            ResetValues();
        }
    }

    public override void ResetOnCancel()
    {
        base.ResetOnCancel();
        ResetValues();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (m_AdjustCurveRatioOnTrigger)
        {
            ModifyCurveRatioWithTrigger();
        }
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (m_AdjustCurveRatioOverTime)
        {
            ModifyCurveRatioWithTime(deltaTime);
        }
        ApplyCurveValue(deltaTime);
    }

    protected virtual void ModifyCurveRatioWithTrigger()
        => m_CurrentCurveRatio = m_SetToMaxCurveRatioOnTrigger ? 1
            : Maths.Clamp01(m_CurrentCurveRatio + m_CurveRatioIncreasePerTrigger * (_addDeltaTimeToIncrease ? Clock.Delta : 1));

    protected virtual void ModifyCurveRatioWithTime(float deltaTime) => m_CurrentCurveRatio = Maths.Clamp01(m_CurrentCurveRatio + m_CurveRatioChangePerSecond * deltaTime);

    protected virtual void ResetValues()
    {
        m_CurrentCurveRatio = m_StartingCurveRatio;
        IfAlive(m_AnimationController)?.SetFloat(m_AnimationParameterName, 0);
    }

    protected virtual void ApplyCurveValue(float deltaTime) => IfAlive(m_AnimationController)?.SetFloat(m_AnimationParameterName, CurrentCurveValue);
}
