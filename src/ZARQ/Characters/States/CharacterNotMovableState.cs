namespace ZARQ.Characters;

/// <summary>The pup stands still and has no say in it.</summary>
public class CharacterNotMovableState : CharacterState
{
    public override void OnBegin()
    {
        base.OnBegin();
        ClearActionQueue();
        StopLeaning();
        GetController<VehicleSFXController>()?.StopAllSFX(true);
    }
}
