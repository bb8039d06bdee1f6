using Engine.Objects;
using Roded.Types;

namespace ZARQ.WorldObjects;

/// <summary>Ends or changes the state of another world object.</summary>
public class OtherWorldObjectStateBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool _triggerOnSelf;

    /// <summary>The first object with this tag, when none is named.</summary>
    [Authored, TypeSafeEnum(typeof(eWorldObjectTag))]
    protected string m_OtherWorldObjectTag = eWorldObjectTag.NONE;

    [Authored]
    protected WorldObject m_OtherWorldObject;

    /// <summary>Without this and an id, its state just ends.</summary>
    [Authored]
    protected WorldObjectState m_NextStateOverrride;

    [Authored]
    protected string m_NextStateIDOverride = "";

    [Authored]
    protected bool _setToPreviousState;

    [Authored]
    protected bool m_TriggerOnActivate = true;

    [Authored]
    protected bool m_TriggerOnDeactivate;

    [Authored]
    protected bool m_OnlyTriggerIfOtherWONotCompleted;

    /// <summary>The first object below the other place.</summary>
    [Authored]
    protected bool _changeChildWO;

    [Authored]
    protected Transform _parentTransform;

    public WorldObject OtherWorldObject
    {
        set => m_OtherWorldObject = value;
    }

    public WorldObjectState NextStateOverride
    {
        set => m_NextStateOverrride = value;
    }
}
