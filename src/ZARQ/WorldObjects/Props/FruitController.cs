using System;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A fruit for the smoothie machine. It comes back to its dispenser when it has been used.</summary>
public sealed class FruitController : WorldObjectBaseController
{
    public enum eFruitType
    {
        NONE = 0,
        BLUE = 1,
        RED = 2,
        YELLOW = 3,
        GREEN = 4,
        MAGENTA = 5,
        ORANGE = 6,
    }

    [Authored]
    private eFruitType m_FruitType;

    [Authored, Needed]
    private WorldObjectPickupBehaviour m_PickupBehaviour;

    /// <summary>The state of a fruit that waits on the dispenser.</summary>
    [Authored, Needed]
    private WorldObjectState m_OnDispenserState;

    private Action<FruitController> m_OnUsedForSmoothie;

    public event Action<FruitController> OnUsedForSmoothie { add => Handlers.AddOnce(ref m_OnUsedForSmoothie, value); remove => m_OnUsedForSmoothie -= value; }

    public eFruitType FruitType => m_FruitType;

    public WorldObjectPickupBehaviour PickupBehaviour => m_PickupBehaviour;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        GoBackToDispenser();
    }

    public override void Dispose()
    {
        m_OnUsedForSmoothie = null;
        base.Dispose();
    }

    /// <summary>There only the dispenser gives it away.</summary>
    public void GoBackToDispenser()
    {
        SetPickable(false);
        WorldObject.SetInitialState(m_OnDispenserState);
    }

    public void ProcessBeingPickedUpFromDispenser() => SetPickable(true);

    public void ProcessBeingUsedByMixer() => Guard.Raise(m_OnUsedForSmoothie, this);

    private void SetPickable(bool isPickable)
    {
        WorldObject.WorldObjectTouchReceiver?.SetIsHandlingTouch(isPickable);
        m_PickupBehaviour.IsAutoPickupEnabled = isPickable;
    }
}
