using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Stops the splashes of a surface round the current pup.</summary>
public sealed class StopCurrentCharacterSurfaceBehaviour : SelfTriggeringBehavior
{
    [Authored]
    private CarStatusController.eCarStatus _eCarStatusType;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        Pup?.GetCharacterController<CarStatusController>()?.EnableParticleSystem(_eCarStatusType, false);
    }
}
