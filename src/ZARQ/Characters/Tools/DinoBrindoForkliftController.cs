namespace ZARQ.Characters;

/// <summary>The dinosaur forklift lifts with its arms.</summary>
public class DinoBrindoForkliftController : BaseCharacterController;
