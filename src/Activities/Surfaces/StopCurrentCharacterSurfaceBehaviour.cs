using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>What a surface lets fly round the played pup stops.</summary>
public sealed class StopCurrentCharacterSurfaceBehaviour : SelfTriggeringBehavior
{
    [Authored]
    private CarStatusController.eCarStatus _eCarStatusType;

    [Authored]
    private bool _triggerOnActivate;

    protected override bool TriggersOnActivate => _triggerOnActivate;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        Pup?.GetCharacterController<CarStatusController>()?.EnableParticleSystem(_eCarStatusType, false);
    }
}
