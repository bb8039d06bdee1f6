using System.Collections;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Turns its object, another one or the pup: towards the pup, to the direction of another object, or to an angle.</summary>
public class RotateToBehaviour : SelfTriggeringBehavior, ISerializable
{
    public const string ROTATE_TO_QUATERNION_KEY = "RotateToQuaternion";

    /// <summary>Angles are those in the parent's space.</summary>
    [Authored]
    protected bool m_IsLocal;

    /// <summary>The target turns too: it is looked up at each start.</summary>
    [Authored]
    protected bool m_HasDynamicRotation;

    [Authored]
    protected RotationLerp m_RotationPath = new();

    [Authored]
    protected bool m_RotateTowardCurrentCharacter;

    /// <summary>Stays upright.</summary>
    [Authored]
    protected bool m_IgnoreYRotateAxis = true;

    [Authored]
    protected Transform m_RotateToTransform;

    [Authored]
    protected bool m_EndStateOnDone;

    [Authored]
    protected bool m_RotateWorldObject = true;

    [Authored]
    protected Transform m_OverrideTransformToRotate;

    [Authored]
    protected bool m_RotateCurrentCharacter;

    [Authored]
    protected bool m_UseManualRotation;

    /// <summary>In degrees.</summary>
    [Authored]
    protected Vector3 m_ManualRotation = Vector3.One * float.NegativeInfinity;

    private Quaternion? m_RotateToQuaternion;

    public RotateToBehaviour() => m_TriggerOnActivate = true;

    public Transform RotateToTransform
    {
        get => m_RotateToTransform;
        set => m_RotateToTransform = value;
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (!m_RotationPath.IsInitialized)
        {
            return;
        }
        m_RotationPath.UpdateRotation(deltaTime);
        if (m_RotationPath.IsDone)
        {
            Stop();
            EndStateIf(m_EndStateOnDone);
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        Stop();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        var turned = m_RotateWorldObject ? IfAlive(CurrentWorldObject)?.Transform : IfAlive(m_OverrideTransformToRotate) ?? (m_RotateCurrentCharacter ? Pup?.Transform : null);
        if (!Alive(turned))
        {
            return;
        }
        if (m_RotateToQuaternion is null && m_UseManualRotation)
        {
            m_RotateToQuaternion = Quaternion.FromEuler(m_ManualRotation);
        }
        else if (m_RotateToQuaternion is null || m_HasDynamicRotation)
        {
            m_RotateToQuaternion = FindTarget(turned) ?? m_RotateToQuaternion;
        }
        if (m_RotateToQuaternion is { } target)
        {
            m_RotationPath.Initialize(m_IsLocal ? turned.LocalRotation : turned.Rotation, target, turned, null, m_IsLocal);
        }
    }

    public virtual Hashtable Serialize() => null;

    /// <summary>Code that makes the object can set its rotation.</summary>
    public virtual void Deserialize(Hashtable data)
    {
        if (data[ROTATE_TO_QUATERNION_KEY] is Quaternion rotation)
        {
            m_RotateToQuaternion = rotation;
        }
    }

    private Quaternion? FindTarget(Transform turned)
    {
        if (m_RotateTowardCurrentCharacter)
        {
            if (Pup is not { } pup)
            {
                return Quaternion.Identity;
            }
            var way = m_IsLocal ? pup.Transform.LocalPosition - turned.LocalPosition : pup.Transform.Position - turned.Position;
            return Quaternion.Look(m_IgnoreYRotateAxis ? way with { Y = 0 } : way);
        }
        return Alive(m_RotateToTransform) ? m_IsLocal ? m_RotateToTransform.LocalRotation : m_RotateToTransform.Rotation : null;
    }

    private void Stop()
    {
        m_RotationPath.Dispose();
        m_RotateToQuaternion = null;
    }
}
