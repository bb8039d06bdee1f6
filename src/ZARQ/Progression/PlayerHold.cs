using System.Collections.Generic;
using Roded.Flow;
using ZARQ.Characters;
using ZARQ.Flow;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.Progression;

/// <summary>
/// Keeps the player where the pup is, without the buttons that lead away, while a prize is on its way. Gives back what it
/// took when the celebration is over or nothing came of it.
/// </summary>
internal sealed class PlayerHold
{
    private readonly List<UIHandler> m_HiddenButtons = [];

    private bool m_IsNavigationHeld;

    // A screen of its own came over the town and took the display away.
    private bool m_IsDisplayToBeShown;

    /// <summary>A super treat is eaten on a screen of its own.</summary>
    public static bool IsOnTreatScreen => FlowManager.Existing is { } flow && Alive(flow.CurrentView) && FlowConstants.PAYOFF_SCENES.Contains(flow.CurrentView.Key);

    public bool IsHolding { get; private set; }

    public void Begin()
    {
        if (Locator.Get<TouchNavigationService>() is { IsNavigationEnabled: true } navigation)
        {
            navigation.IsNavigationEnabled = false;
            m_IsNavigationHeld = true;
        }
        if (IfAlive(Locator.Get<CharacterService>()?.CurrentCharacter) is { } pup)
        {
            IfAlive(pup.CharacterContext)?.ClearActionQueue();
            pup.StopMovement(true);
        }
        UIService.HideVNButton();
        HideButton(eUIHandlerType.WORLD_MAP);
        HideButton(eUIHandlerType.CHARACTER_TRAY);
        IsHolding = true;
    }

    /// <summary>Whatever held the player may have come to nothing, or have been a screen of its own.</summary>
    /// <param name="isCelebrationToCome">Or under way.</param>
    public void TryEnd(bool isCelebrationToCome)
    {
        m_IsDisplayToBeShown |= IsHolding && IsOnTreatScreen;
        if (!IsHolding || isCelebrationToCome || IsOnTreatScreen || FlowManager.Existing?.IsBusy == true)
        {
            return;
        }
        // A job that has begun all the same keeps its own buttons, or nothing would lead out of it.
        if (!CharacterInteractionController.IsPlayedPupAtWork)
        {
            ShowWhatWasHidden();
        }
        m_HiddenButtons.Clear();
        IsHolding = m_IsNavigationHeld = m_IsDisplayToBeShown = false;
    }

    /// <summary>The celebration is over. It had taken the whole display away, not only what is hidden here.</summary>
    /// <param name="isTreatToBeEaten">On a screen of its own: when that closes, the player is let go.</param>
    public void OnCelebrated(bool isTreatToBeEaten, bool showsDisplay)
    {
        m_HiddenButtons.Clear();
        IsHolding = m_IsNavigationHeld = isTreatToBeEaten;
        m_IsDisplayToBeShown = isTreatToBeEaten && showsDisplay;
        if (!isTreatToBeEaten && showsDisplay)
        {
            Locator.Get<UIService>()?.ShowDefaults(false);
            EnableNavigation();
        }
    }

    private static void EnableNavigation()
    {
        if (Locator.Get<TouchNavigationService>() is { } navigation)
        {
            navigation.IsNavigationEnabled = true;
        }
    }

    private void HideButton(string handlerType)
    {
        if (Locator.Get<UIService>()?.GetUIHandler(handlerType) is { IsShowing: true } button)
        {
            button.Hide(false);
            m_HiddenButtons.Add(button);
        }
    }

    private void ShowWhatWasHidden()
    {
        if (m_IsNavigationHeld)
        {
            EnableNavigation();
        }
        m_HiddenButtons.ForEach(static button => IfAlive(button)?.Show(false));
        if (m_IsDisplayToBeShown)
        {
            Locator.Get<UIService>()?.ShowDefaults(false);
        }
        UIService.TryShowVNButtonInSandbox();
    }
}
