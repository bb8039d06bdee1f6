namespace ZARQ.TrailPack.Character;

/// <summary>The bikers wait for the activity that has called them.</summary>
public sealed class IdleState : ZQJActivityBaseState;
