namespace ZARQ.Characters;

/// <summary>Brindo's fork, which lifts and lowers the carried thing.</summary>
public sealed class BrindoForkliftController() : LiftingToolController("Lift", "Drop");
