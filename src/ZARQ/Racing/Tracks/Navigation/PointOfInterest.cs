using Engine.Objects;
using Roded.Gameplay.Tracks.Camera3D;
using Roded.Gameplay.Tracks.Navigation.AutoPilot;
using Roded.Types;

namespace Roded.Gameplay.Tracks.Navigation;

/// <summary>A place along a track to which a vehicle can be sent. Its object's name is its own.</summary>
public class PointOfInterest : SceneComponent
{
    /// <summary>How one sees it.</summary>
    public CameraTarget CameraTarget;

    /// <summary>Stops vehicles there.</summary>
    public AutoPilotZone AutoPilotZone;

    /// <summary>That on which it lies.</summary>
    public TrackPath Path;

    [Authored, TypeSafeEnum(typeof(PointOfInterestType))]
    private string _pointOfInterestType = nameof(PointOfInterestType.Default);

    /// <summary>Null when there is no such kind any more.</summary>
    public PointOfInterestType PointOfInterestType
    {
        get => _pointOfInterestType;
        set => _pointOfInterestType = value?.Value ?? "";
    }
}
