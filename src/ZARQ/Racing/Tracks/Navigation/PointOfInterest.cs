using Engine.Objects;
using Roded.Gameplay.Tracks.Camera3D;
using Roded.Gameplay.Tracks.Navigation.AutoPilot;
using Roded.Types;

namespace Roded.Gameplay.Tracks.Navigation;

/// <summary>A place along a track to which a vehicle can be sent. It has the name of its object.</summary>
public class PointOfInterest : SceneComponent
{
    /// <summary>The view of the place.</summary>
    public CameraTarget CameraTarget;

    /// <summary>Stops vehicles there.</summary>
    public AutoPilotZone AutoPilotZone;

    /// <summary>The path on which the place lies.</summary>
    public TrackPath Path;

    [Authored, TypeSafeEnum(typeof(PointOfInterestType))]
    private string _pointOfInterestType = nameof(PointOfInterestType.Default);

    /// <summary>Null if the kind no longer exists.</summary>
    public PointOfInterestType PointOfInterestType
    {
        get => _pointOfInterestType;
        set => _pointOfInterestType = value?.Value ?? "";
    }
}
