namespace ZARQ.Characters;

/// <summary>Grumo's shovel scoops up what he carries.</summary>
public sealed class GrumoShovelController() : LiftingToolController("Pickup", "Drop");
