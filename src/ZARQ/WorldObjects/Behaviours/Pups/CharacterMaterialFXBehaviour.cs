using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Lets the pup flash.</summary>
public class CharacterMaterialFXBehaviour : SelfTriggeringBehavior
{
    [Authored]
    private bool _triggerOnActivate;

    [Authored]
    private eMaterialFX _materialFX;

    protected override bool TriggersOnActivate => _triggerOnActivate;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        Pup?.GetCharacterController<CharacterMaterialFXController>()?.PlayFX(_materialFX);
    }
}
