namespace ZARQ.Zones;

/// <summary>A zone whose camera stays on after the pup has left, until the pup enters another such zone.</summary>
public sealed class PriorityCameraZone : CameraZone;
