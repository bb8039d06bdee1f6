namespace ZARQ.Characters;

/// <summary>Shoots without getting out of the vehicle.</summary>
public sealed class VehicleCharacterShootingState : CharacterShootingState
{
    protected override void ShootTarget()
    {
        if (IsPupOutOfVehicle)
        {
            // A job on foot that was given up has left it beside the vehicle, where it has no tool.
            BeginAgainAfter(eCharacterStateID.PUP_TO_VEHICLE);
        }
        else
        {
            DeployBackpack();
        }
    }
}
