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

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        Pup?.GetCharacterController<CharacterSetVisualsActiveController>()?.SetVisuals(_visuals, _visualsActive);
    }
}
