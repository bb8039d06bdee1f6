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
    // In seconds. An activity that lasts longer may only end when the player leaves it.
    private const float LONGEST_JOKE = 12;

    private static readonly string[] s_waysOut = [eUIHandlerType.WORLD_MAP, eUIHandlerType.CHARACTER_TRAY, eUIHandlerType.RODED_NETWORK];

    /// <summary>A super treat is eaten on a screen of its own.</summary>
    public static bool IsOnTreatScreen => FlowManager.Existing is { } flow && Alive(flow.CurrentView) && FlowConstants.PAYOFF_SCENES.Contains(flow.CurrentView.Key);

    public bool IsHolding { get; private set; }

    private float m_Waited;
    private bool m_HasLetGo;

    public void Begin()
    {
        (m_Waited, m_HasLetGo) = (0, false);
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

    /// <summary>
    /// The prize lets a joke come to its end first. Some games only end when one leaves them, though: so the player may, and is held again
    /// as soon as it is over.
    /// </summary>
    public void WaitFor(bool isThingAtWork, float deltaTime)
    {
        m_Waited = isThingAtWork ? m_Waited + deltaTime : 0;
        if (IsHolding && m_Waited > LONGEST_JOKE)
        {
            End();
            m_HasLetGo = true;
        }
        else if (m_HasLetGo && !isThingAtWork)
        {
            Begin();
        }
    }

    /// <summary>Lets the player go if no celebration follows and no treat is being eaten.</summary>
    /// <param name="isCelebrationToCome">A celebration is due or under way.</param>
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
