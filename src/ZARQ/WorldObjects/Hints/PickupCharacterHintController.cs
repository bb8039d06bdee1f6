using Engine.Objects;
using ZARQ.Entity;

namespace ZARQ.WorldObjects;

/// <summary>Shows itself over a place while somebody carries what belongs there.</summary>
public class PickupCharacterHintController : CharacterHintPopupController
{
    [Authored]
    protected PickupTargetEntity _entity;

    [Authored]
    protected bool _checkForPickup = true;

    /// <summary>It depends on what is carried.</summary>
    public bool CheckForPickup
    {
        set { }
    }
}
