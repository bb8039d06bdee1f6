using System.Collections;
using System.Collections.Generic;
using Engine.Numbers;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace ZARQ.Entity;

/// <summary>Where carried things of some kinds may be put down.</summary>
public sealed class PickupTargetEntityData : EntityData
{
    private WorldObjectPickupBehaviour.ePickupType m_PickupType;
    private Location m_Location;
    private List<WorldObjectPickupBehaviour.ePickupType> _otherAcceptableTypes;

    public PickupTargetEntityData(string id, Vector3 worldPosition, Vector3 eulerAngles, WorldObjectPickupBehaviour.ePickupType pickupType, Location location)
        : base(id, worldPosition, eulerAngles)
        => (m_PickupType, m_Location) = (pickupType, location);

    public PickupTargetEntityData(Hashtable table) : base(table)
    {
    }

    public WorldObjectPickupBehaviour.ePickupType PickupType
    {
        get => m_PickupType;
        set => m_PickupType = value;
    }

    public List<WorldObjectPickupBehaviour.ePickupType> OtherAcceptableTypes
    {
        get => _otherAcceptableTypes;
        set => _otherAcceptableTypes = value;
    }

    /// <summary>Where the object stands that the point belongs to.</summary>
    public Location Location => m_Location;

    public bool IsValid(WorldObjectPickupBehaviour.ePickupType pickupType)
        => pickupType == m_PickupType || _otherAcceptableTypes?.Contains(pickupType) == true;
}
