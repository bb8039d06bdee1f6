/*
 * Switches one authored kind of status particles off on the current pup, when triggered or, if so
 * authored, as soon as it is activated.
 */
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>What a surface lets fly round the played pup stops.</summary>
public sealed class StopCurrentCharacterSurfaceBehaviour : WorldObjectBehavior
{
    [Authored]
    private CarStatusController.eCarStatus _eCarStatusType;

    [Authored]
    private bool _triggerOnActivate;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (_triggerOnActivate)
        {
            TriggerBehavior();
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        // Without a pup, or without that controller on it, nothing happens.
        Pup?.GetCharacterController<CarStatusController>()?.EnableParticleSystem(_eCarStatusType, false);
    }
}
