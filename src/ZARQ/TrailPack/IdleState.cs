namespace ZARQ.TrailPack.Character;

/// <summary>They wait for whoever has called them to something.</summary>
public sealed class IdleState : ZQJActivityBaseState;
