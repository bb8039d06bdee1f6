using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Roded.Extensions;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace ZARQ.Entity;

/// <summary>Where carried things of some kinds may be put down.</summary>
public sealed class PickupTargetEntityData : EntityData
{
    private const string PICKUP_TYPE_KEY = "Type";
    private const string PICKUP_TYPES_KEY = "OtherAcceptableTypes";
    private const string LOCATION_KEY = "Location";
    private const char SEPARATOR = ';';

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

    /// <summary>The location of the object to which the point belongs.</summary>
    public Location Location => m_Location;

    public bool IsValid(WorldObjectPickupBehaviour.ePickupType pickupType)
        => pickupType == m_PickupType || _otherAcceptableTypes?.Contains(pickupType) == true;

    public override Hashtable Serialize()
    {
        var table = base.Serialize();
        (table[PICKUP_TYPE_KEY], table[LOCATION_KEY]) = (m_PickupType.ToString(), m_Location.ToString());
        table[PICKUP_TYPES_KEY] = string.Join(SEPARATOR, _otherAcceptableTypes ?? []);
        return table;
    }

    public override void Deserialize(Hashtable table)
    {
        base.Deserialize(table);
        m_PickupType = table.GetValue(PICKUP_TYPE_KEY, m_PickupType);
        m_Location = table.GetValue(LOCATION_KEY, m_Location);
        if (table.TryGetValue(PICKUP_TYPES_KEY, out string types))
        {
            var names = Enum.GetNames<WorldObjectPickupBehaviour.ePickupType>();
            _otherAcceptableTypes = [.. types.Split(SEPARATOR).Where(names.Contains).Select(Enum.Parse<WorldObjectPickupBehaviour.ePickupType>)];
        }
    }
}
