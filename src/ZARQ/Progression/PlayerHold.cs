using Roded.Flow;
using ZARQ.Characters;
using ZARQ.Flow;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.Progression;

/// <summary>
/// Keeps the player where the pup is, without the buttons that lead away, while a prize is on its way: until the celebration
/// is over or nothing came of it.
/// </summary>
internal sealed class PlayerHold
{
    private static readonly string[] s_waysOut = [eUIHandlerType.WORLD_MAP, eUIHandlerType.CHARACTER_TRAY, eUIHandlerType.RODED_NETWORK];

    /// <summary>A super treat is eaten on a screen of its own.</summary>
    public static bool IsOnTreatScreen => FlowManager.Existing is { } flow && Alive(flow.CurrentView) && FlowConstants.PAYOFF_SCENES.Contains(flow.CurrentView.Key);

    public bool IsHolding { get; private set; }

    public void Begin()
    {
        if (Locator.Get<CharacterService>()?.CurrentCharacter is { CharacterName: CharacterName.ACTIVITY_CHARACTER })
        {
            // In the middle of a game, which comes to its end first.
            return;
        }
        IsHolding = true;
        Locator.Get<TouchNavigationService>()?.NavigationOff.Take(this);
        Locator.Get<UIService>()?.KeptAway.Take(this, s_waysOut);
        if (Locator.Get<CharacterService>()?.CurrentCharacter is { } pup)
        {
            IfAlive(pup.CharacterContext)?.ClearActionQueue();
            pup.StopMovement(true);
        }
    }

    /// <summary>Whatever held the player may have come to nothing, or have been a screen of its own.</summary>
    /// <param name="isCelebrationToCome">Or under way.</param>
    public void TryEnd(bool isCelebrationToCome)
    {
        if (IsHolding && !isCelebrationToCome && !IsOnTreatScreen && FlowManager.Existing is not { IsBusy: true })
        {
            End();
        }
    }

    public void End()
    {
        IsHolding = false;
        Locator.Get<TouchNavigationService>()?.NavigationOff.GiveBack(this);
        Locator.Get<UIService>()?.KeptAway.GiveBack(this);
    }
}
