using System;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A thing that a resident has lost. Its receiver says where it goes.</summary>
public class LostItemController : WorldObjectBaseController
{
    [Authored]
    private WorldObjectPickupBehaviour m_PickupBehaviour;

    /// <summary>The state in which it goes to its place.</summary>
    [Authored]
    private WorldObjectState m_FoundState;

    private Action<LostItemController> m_OnItemReachedReceiver;

    public WorldObjectPickupBehaviour.ePickupType PickupType => IfAlive(m_PickupBehaviour)?.PickupType ?? WorldObjectPickupBehaviour.ePickupType.None;

    /// <param name="onReached">Told once, when it is there.</param>
    /// <param name="destination">Without one it says itself where it goes.</param>
    public virtual void SetItemToFound(Action<LostItemController> onReached, Transform destination)
    {
        if (Alive(destination) && WorldObject.GetController<WorldObjectSaveLoadController>() is { } saving)
        {
            var data = WorldObjectSaveLoadController.ReusableHashtable;
            data.Clear();
            data[MoveToBehaviour.MOVE_TO_POSITION_KEY] = destination.Position;
            data[RotateToBehaviour.ROTATE_TO_QUATERNION_KEY] = destination.Rotation;
            saving.SetDataOverride(data, doLoad: true);
        }
        m_OnItemReachedReceiver = onReached;
        if (!Alive(m_FoundState))
        {
            OnItemReachedReceiver();
            return;
        }
        m_FoundState.OnStateDone = OnItemReachedReceiver;
        WorldObject.Context.SetState(m_FoundState);
    }

    protected virtual void OnItemReachedReceiver()
    {
        IfAlive(m_FoundState)?.OnStateDone = null;
        var onReached = m_OnItemReachedReceiver;
        m_OnItemReachedReceiver = null;
        onReached?.Invoke(this);
    }
}
