namespace ZARQ.Characters;

/// <summary>Shoots without getting out of the vehicle.</summary>
public sealed class VehicleCharacterShootingState : CharacterShootingState
{
    protected override void ShootTarget() => DeployBackpack();
}
