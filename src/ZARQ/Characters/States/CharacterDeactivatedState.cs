namespace ZARQ.Characters;

/// <summary>This form of the pup is not there.</summary>
public class CharacterDeactivatedState : CharacterState
{
    public override void OnBegin()
    {
        base.OnBegin();
        GetController<LocalTransformController>()?.IsEnabled = false;
        GetController<VehicleSFXController>()?.StopAllSFX(true);
    }

    public override void OnEnd()
    {
        base.OnEnd();
        GetController<LocalTransformController>()?.IsEnabled = true;
    }

    public override void OnCancel()
    {
        base.OnCancel();
        GetController<LocalTransformController>()?.IsEnabled = true;
    }
}
