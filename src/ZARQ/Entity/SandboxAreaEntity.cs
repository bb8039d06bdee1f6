namespace ZARQ.Entity;

/// <summary>Stands at the top of an area and counts its treats and activities for the area's record.</summary>
public sealed class SandboxAreaEntity : Entity;
