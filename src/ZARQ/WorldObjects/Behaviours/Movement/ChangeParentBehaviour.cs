using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Gives a thing another parent, or only moves it there.</summary>
public class ChangeParentBehaviour : SelfTriggeringBehavior
{
    /// <summary>The object that gets another parent.</summary>
    [Authored]
    protected Transform m_AnchorChangingParent;

    [Authored]
    protected Transform m_NewParent;

    [Authored]
    protected bool m_ResetLocalPosition = true;

    [Authored]
    protected bool m_ResetLocalRotation = true;

    [Authored]
    protected bool m_ResetLocalScale;

    [Authored]
    protected Vector3 m_LocalPositionOffset;

    /// <summary>In degrees.</summary>
    [Authored]
    protected Vector3 m_LocalRotationOffset;

    /// <summary>Added, not multiplied.</summary>
    [Authored]
    protected Vector3 m_LocalScaleOffset;

    /// <summary>After the object has reached its new place, it gets its old parent back.</summary>
    [Authored]
    protected bool m_RevertParentAfterPositionReset;

    /// <summary>The pup goes back among the others.</summary>
    [Authored]
    protected bool m_SetParentToCharacterService;

    public ChangeParentBehaviour() => m_TriggerOnActivate = true;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Alive(m_AnchorChangingParent) && Alive(m_NewParent))
        {
            var moved = m_AnchorChangingParent;
            var initialParent = moved.Parent;
            moved.SetParent(m_NewParent);
            moved.LocalPosition = (m_ResetLocalPosition ? Vector3.Zero : moved.LocalPosition) + m_LocalPositionOffset;
            moved.LocalEuler = (m_ResetLocalRotation ? Vector3.Zero : moved.LocalEuler) + m_LocalRotationOffset;
            moved.LocalScale = (m_ResetLocalScale ? Vector3.One : moved.LocalScale) + m_LocalScaleOffset;
            if (m_RevertParentAfterPositionReset)
            {
                moved.SetParent(initialParent);
            }
        }
        if (m_SetParentToCharacterService)
        {
            Pup?.Carried.PutDown(null);
        }
    }
}
