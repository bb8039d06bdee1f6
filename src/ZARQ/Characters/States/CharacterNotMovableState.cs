namespace ZARQ.Characters;

/// <summary>The pup stands still and has no say in it.</summary>
public class CharacterNotMovableState : CharacterState
{
    public override void OnBegin()
    {
        base.OnBegin();
        ClearActionQueue();
        HoldStill(true);
    }

    public override void OnEnd()
    {
        base.OnEnd();
        HoldStill(false);
    }

    public override void OnCancel()
    {
        base.OnCancel();
        HoldStill(false);
    }

    private void HoldStill(bool isHeld)
    {
        GetController<LocalTransformController>()?.IsEnabled = !isHeld;
        if (isHeld)
        {
            GetController<VehicleSFXController>()?.StopAllSFX(true);
        }
    }
}
