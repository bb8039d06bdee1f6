namespace ZARQ.Minigames.QELT;

/// <summary>A cow was touched, which interrupts any other state.</summary>
public sealed class QELTGameplayCowTappedState : QELTGameplayInnerState
{
    public override void OnBegin()
    {
        base.OnBegin();
        OnEnd();
    }
}
