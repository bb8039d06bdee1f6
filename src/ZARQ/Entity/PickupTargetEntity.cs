using System.Collections.Generic;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Entity;

/// <summary>Stands where carried things may be put down.</summary>
public sealed class PickupTargetEntity : Entity
{
    [Authored]
    private WorldObjectPickupBehaviour.ePickupType m_PickupType;

    [Authored]
    private List<WorldObjectPickupBehaviour.ePickupType> _otherAcceptableTypes = [];

    public WorldObjectPickupBehaviour.ePickupType PickupType
    {
        get => m_PickupType;
        set => m_PickupType = value;
    }

    public void SetId(string id) => m_Id = id;

    public bool IsValid(WorldObjectPickupBehaviour.ePickupType pickupType) => pickupType == m_PickupType || _otherAcceptableTypes.Contains(pickupType);
}
