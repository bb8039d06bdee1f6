namespace ZARQ.Characters;

/// <summary>Brindo's fork goes up and down with what he carries.</summary>
public sealed class BrindoForkliftController() : LiftingToolController("Lift", "Drop");
