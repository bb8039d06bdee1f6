namespace ZARQ.Characters;

/// <summary>Shoots without getting out of the vehicle.</summary>
public class VehicleCharacterShootingState : CharacterShootingState;
