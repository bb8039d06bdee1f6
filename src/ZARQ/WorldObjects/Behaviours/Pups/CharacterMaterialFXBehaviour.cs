using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Lets the pup flash.</summary>
public class CharacterMaterialFXBehaviour : SelfTriggeringBehavior
{
    [Authored]
    private eMaterialFX _materialFX;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        Pup?.GetCharacterController<CharacterMaterialFXController>()?.PlayFX(_materialFX);
    }
}
