namespace ZARQ.Characters;

/// <summary>This form of the pup is not there.</summary>
public class CharacterDeactivatedState : CharacterState
{
    public override void OnBegin()
    {
        base.OnBegin();
        StopLeaning();
        GetController<VehicleSFXController>()?.StopAllSFX(true);
    }
}
