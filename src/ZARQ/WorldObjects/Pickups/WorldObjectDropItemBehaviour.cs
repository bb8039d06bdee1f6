using System.Collections;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Puts a carried thing down again: by a tap, or when it has been carried too far.</summary>
public class WorldObjectDropItemBehaviour : WorldObjectTouchableBehavior, ISerializable
{
    public const string ORIGINAL_PARENT_KEY = "OriginalParent";

    [Authored]
    protected Transform m_OriginalParent;

    /// <summary>Always goes to the area where it is dropped.</summary>
    [Authored]
    protected bool _parentToGameScene;

    [Authored]
    protected WorldObjectBehavior m_BehaviourToTriggerOnDrop;

    [Authored]
    protected bool _resetItemOverDistance;

    [Authored]
    protected Transform _destinationAnchor;

    /// <summary>In metres from the destination.</summary>
    [Authored]
    protected float _distanceToReset = 30;

    [Authored]
    protected WorldObjectState _resetState;

    /// <summary>The pup doesn't drop it; it only goes to another state.</summary>
    [Authored]
    protected bool _overrideDropBehaviour;

    [Authored]
    protected WorldObjectState _overrideDropState;

    public override eItemBehaviourType ItemBehaviourType => eItemBehaviourType.DROP_ITEM;

    public Hashtable Serialize() => null;

    public void Deserialize(Hashtable table)
    {
    }
}
