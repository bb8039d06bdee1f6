namespace ZARQ.Characters;

/// <summary>Grumo's shovel, which scoops up the carried thing.</summary>
public sealed class GrumoShovelController() : LiftingToolController("Pickup", "Drop");
