using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Hides the pups that don't race, or shows them again.</summary>
public sealed class ToggleNonRacingCharactersBehaviour : WorldObjectBehavior
{
    [Authored]
    private bool m_EnableCharacters;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        Locator.Get<CharacterService>()?.ToggleNonRacingCharacters(m_EnableCharacters);
    }
}
