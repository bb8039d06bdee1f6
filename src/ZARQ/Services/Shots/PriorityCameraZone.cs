namespace ZARQ.Zones;

/// <summary>Its camera stays the usual one after the pup has left, until another such zone is entered.</summary>
public sealed class PriorityCameraZone : CameraZone;
