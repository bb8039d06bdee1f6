using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Shows or hides the trails behind the pup.</summary>
public class CharacterSetVisualsActiveBehaviour : SelfTriggeringBehavior
{
    [Authored]
    private List<eCharacterVisualType> _visuals = [];

    [Authored]
    private bool _visualsActive;

    [Authored]
    private bool _triggerOnActivate;

    [Authored]
    private bool _triggerOnDeactivate;

    protected override bool TriggersOnActivate => _triggerOnActivate;

    protected override bool TriggersOnDeactivate => _triggerOnDeactivate;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        Pup?.GetCharacterController<CharacterSetVisualsActiveController>()?.SetVisuals(_visuals, _visualsActive);
    }
}
