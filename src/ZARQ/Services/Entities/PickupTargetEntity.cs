using System.Collections.Generic;
using Engine.Objects;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace ZARQ.Entity;

/// <summary>Marks a place where carried things can be put down.</summary>
public sealed class PickupTargetEntity : Entity
{
    [Authored]
    private WorldObjectPickupBehaviour.ePickupType m_PickupType;

    [Authored]
    private List<WorldObjectPickupBehaviour.ePickupType> _otherAcceptableTypes = [];

    /// <summary>Of the object that takes the things; its name and place are the point's.</summary>
    [Authored]
    private WorldObjectSaveLoadController m_SaveLoadController;

    public WorldObjectPickupBehaviour.ePickupType PickupType
    {
        get => m_PickupType;
        set => m_PickupType = value;
    }

    public void SetId(string id) => m_Id = id;

    public bool IsValid(WorldObjectPickupBehaviour.ePickupType pickupType) => pickupType == m_PickupType || _otherAcceptableTypes.Contains(pickupType);

    public override EntityData Serialize()
    {
        var location = Location.None;
        if (Alive(m_SaveLoadController))
        {
            (m_Id, location) = (m_SaveLoadController.SceneInstanceID.ID, m_SaveLoadController.Location);
        }
        SetId();
        return m_Data = new PickupTargetEntityData(m_Id, Transform.Position, Transform.Euler, m_PickupType, location) { OtherAcceptableTypes = _otherAcceptableTypes };
    }
}
