using Engine.Objects;
using ZARQ.Worlds;

namespace ZARQ.Entity;

/// <summary>Says which location the records of a scene belong to.</summary>
public sealed class LocationEntity : SceneComponent
{
    [Authored]
    private Location m_LocationId;

    public Location LocationId
    {
        get => m_LocationId;
        set => m_LocationId = value;
    }

    public LocationData LocationData { get; private set; }

    public LocationData Serialize() => LocationData = new LocationData(m_LocationId);
}
