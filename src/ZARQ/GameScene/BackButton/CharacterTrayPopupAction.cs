using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Worlds;

namespace ZARQ.Utilities;

/// <summary>Closes the tray of pups, with the usual one where there is no pup to go back to.</summary>
public sealed class CharacterTrayPopupAction : BackButtonAction
{
    public override bool CanTriggerAction() => CurrentView is CharacterTrayView;

    public override void TriggerAction()
    {
        var view = (CharacterTrayView)CurrentView;
        if (Alive(view.Tray) && (view.IsFirstLaunch || IsPupMissing()))
        {
            view.Tray.SelectDefaultPup();
        }
        else
        {
            Close();
        }
    }

    // A pup that is still being loaded is on its way.
    private static bool IsPupMissing()
        => Locator.Get<CharacterService>() is { } pups
            && (Alive(pups.CurrentCharacter) ? GameConstants.Characters[GameConstants.UnplayableCharactersKey].Contains(pups.CurrentCharacter.CharacterName) : pups.AreAllLoadersDone());
}
