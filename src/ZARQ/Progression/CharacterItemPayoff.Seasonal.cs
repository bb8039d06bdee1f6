/*
 * Adds the seasonal side of a gift paid for with treats. SeasonalProgression is the gate: it is
 * null for ordinary gifts, and the methods then skip whatever needs the season's data.
 * InitializeSeasonal dresses the crate and follows changes of the currency, which
 * OnCurrencyChanged turns into a new picture. PrepareSeasonalTreat waits for the treat screen
 * before the next currency is chosen, and SpeakOfSeasonalPrize relies on that choice.
 */
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Flow;
using ZARQ.Seasonal;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.Progression;

/// <summary>The gifts of a season: their look, their sounds and the choice of the next treat.</summary>
public partial class CharacterItemPayoff
{
    /// <summary>The gift is paid for with the treats of a season.</summary>
    [Authored]
    protected bool m_IsSeasonal;

    [Authored]
    protected Transform m_SeasonalSuperTreatAnchor;

    private readonly SeasonalPicture m_SeasonalSuperTreat = new();

    private static SeasonalID ActiveSeason => Locator.Get<SeasonalService>()?.ActiveSeasonalID ?? SeasonalID.NONE;

    [AliveOrNull]
    private SeasonalProgressionService SeasonalProgression => m_IsSeasonal ? IfAlive(m_ItemProgressionService) as SeasonalProgressionService : null;

    [AliveOrNull]
    private SeasonalItemProgression SeasonalItems => SeasonalProgression?.SeasonalItems;

    private void InitializeSeasonal()
    {
        if (SeasonalProgression is not { } progression)
        {
            return;
        }
        if (progression.SeasonalUIDefinition?.GetGiftCrateMaterial(ActiveSeason) is { } material && Alive(material))
        {
            m_ActiveGiftCrateVisual.ChangeGiftCrateMaterials(material);
        }
        // Called once by hand, because the event reports only later changes and the first picture
        // would be missing.
        OnCurrencyChanged();
        progression.OnCurrencyChanged += OnCurrencyChanged;
    }

    private void DisposeSeasonal()
    {
        GameEventDispatcher.RemoveEventHandler<FlowManagerGameEvent>(OnScreenLoaded);
        // Must run before the base Dispose, which clears m_ItemProgressionService. After that
        // SeasonalProgression is null and the handler would stay subscribed.
        SeasonalProgression?.OnCurrencyChanged -= OnCurrencyChanged;
        m_SeasonalSuperTreat.Release();
    }

    private void OnCurrencyChanged()
    {
        m_ActiveGiftCrateVisual.SetSeasonal();
        if (SeasonalProgression is { } progression)
        {
            m_SeasonalSuperTreat.Show(progression.SeasonalUIDefinition?.GetCurrencyCrateSuperTreatID(progression.CurrentCurrency), m_SeasonalSuperTreatAnchor);
        }
    }

    // The next kind is chosen when the pup has got this one to eat.
    private Dictionary<string, object> PrepareSeasonalTreat()
    {
        m_SeasonalSuperTreatAnchor.SceneObject.SetActive(true);
        // Waits for the screen, so that the currency doesn't change while the present treat is
        // still on show.
        GameEventDispatcher.AddEventHandler<FlowManagerGameEvent>(OnScreenLoaded);
        return new TreatRewardParameters([]) { IsSeasonal = true }.Table;
    }

    private void OnScreenLoaded(FlowManagerGameEvent loaded)
    {
        // Other screens may load first, so the handler stays until the treat screen comes and then
        // removes itself.
        if (loaded.View.Key == FlowConstants.FlowScenes.TREAT_REWARD)
        {
            GameEventDispatcher.RemoveEventHandler<FlowManagerGameEvent>(OnScreenLoaded);
            SeasonalProgression?.SetCurrentCurrency(ActiveSeason);
        }
    }

    // The next kind of treat has been chosen already, so its line plays as well.
    private void SpeakOfSeasonalPrize()
    {
        if (SeasonalProgression is not { } progression || SeasonalItems is not { } items || !VOController.CanPlayVOType(eVOType.PRIZE_ITEM_PAYOFF))
        {
            return;
        }
        if (items.GetPayoffVO(progression.CurrentCurrency) is var found && IsLine(found))
        {
            VOController.PlayVoiceOver(found);
        }
        // A finished collection gets its closing line, and otherwise the player is prompted for
        // what the new currency still lacks. It is queued, so that it follows the prize's line and
        // doesn't cut it off.
        var next = items.IsProgressionCompleted() ? items.GetProgressionCompletedVO() : items.GetMissingItemPromptVO(progression.CurrentCurrency);
        if (IsLine(next))
        {
            VOController.PlayVoiceOverQueuedOnce(next);
        }

        // Missing text and the NONE entry both count as having no line to play.
        static bool IsLine(string line) => !string.IsNullOrEmpty(line) && line != eVoiceOverData.NONE;
    }
}
