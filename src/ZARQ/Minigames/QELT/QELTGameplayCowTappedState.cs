namespace ZARQ.Minigames.QELT;

/// <summary>Breaks off whatever the street was doing.</summary>
public sealed class QELTGameplayCowTappedState : QELTGameplayInnerState
{
    public override void OnBegin()
    {
        base.OnBegin();
        OnEnd();
    }
}
