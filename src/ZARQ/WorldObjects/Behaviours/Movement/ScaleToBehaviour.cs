using Engine.Numbers;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Makes its object, something else or the pup larger or smaller.</summary>
public class ScaleToBehaviour : SelfTriggeringBehavior
{
    /// <summary>The size changes at once, and the state doesn't end afterwards.</summary>
    [Authored]
    private bool _snapChange;

    [Authored]
    protected ScaleLerp m_ScalePath = new();

    [Authored]
    protected bool m_OverrideStartScale;

    [Authored]
    protected Vector3 m_StartingScale = Vector3.One;

    [Authored]
    protected Vector3 m_EndScale = Vector3.One;

    /// <summary>The object gets the size of this one.</summary>
    [Authored]
    protected Transform m_ScaleToTransform;

    [Authored]
    protected bool m_EndStateOnDone;

    [Authored]
    protected bool m_ScaleWorldObject = true;

    [Authored]
    protected bool m_ScaleCurrentCharacter;

    [Authored]
    protected Transform m_OverrideTransformToScale;

    public ScaleToBehaviour() => m_TriggerOnActivate = true;

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (!m_ScalePath.IsInitialized)
        {
            return;
        }
        m_ScalePath.UpdateScale(deltaTime);
        if (m_ScalePath.IsDone)
        {
            m_ScalePath.Dispose();
            EndStateIf(m_EndStateOnDone);
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        m_ScalePath.Dispose();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        var scaled = m_ScaleWorldObject ? IfAlive(CurrentWorldObject)?.Transform : m_ScaleCurrentCharacter && Pup is { } pup ? pup.Transform : m_OverrideTransformToScale;
        if (!Alive(scaled))
        {
            return;
        }
        var end = Alive(m_ScaleToTransform) ? m_ScaleToTransform.LocalScale : m_EndScale;
        if (_snapChange)
        {
            scaled.LocalScale = end;
        }
        else
        {
            m_ScalePath.Initialize(m_OverrideStartScale ? m_StartingScale : scaled.LocalScale, end, scaled, null);
        }
    }
}
