using Engine.Objects;
using Roded.Flow;
using ZARQ.Characters;
using ZARQ.Flow;
using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.UI;

/// <summary>Closes the screen of pups with the one that was chosen.</summary>
public class CTTray : SceneComponent
{
    private const CharacterName DefaultPup = CharacterName.DORVO;

    private CharacterName m_CharacterNameTapped = CharacterName.NONE;

    /// <summary>For whoever leaves without a choice.</summary>
    public void SelectDefaultPup()
    {
        if (m_CharacterNameTapped == CharacterName.NONE)
        {
            var isKnown = GameConstants.GetCharacterNameForWorld(DefaultPup, Locator.Get<SandboxAreaService>()?.CurrentWorldType ?? World.NONE, out var pup);
            OnCardTapped(isKnown ? pup : DefaultPup);
        }
    }

    private void OnCardTapped(CharacterName pup)
    {
        m_CharacterNameTapped = pup;
        FlowManager.Existing?.TriggerAction(FlowConstants.FlowActions.CLOSE, new() { [FlowConstants.FlowParameters.CHARACTER_SELECTED] = pup });
    }
}
