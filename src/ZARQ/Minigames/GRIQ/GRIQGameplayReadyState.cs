namespace ZARQ.Minigames.GRIQ;

/// <summary>Everything stands ready, and nobody comes before somebody else says so.</summary>
public sealed class GRIQGameplayReadyState : GRIQGameplayInnerState;
