using System.Collections.Generic;
using Roded.Saving;
using ZARQ.Seasonal;
using ZARQ.Services;

namespace ZARQ.Minigames;

/// <summary>The card that shows once a day what there is to find in this season.</summary>
public sealed class SeasonalTutorialView : MinigameReadyCheckTutorialView
{
    protected override void Initialize()
    {
        // What lies about changes with each prize.
        if (SaveManager.Existing?.Load(m_1stTimeSaveKey, false) == true
            && Locator.Get<SeasonalProgressionService>() is { SeasonalItems: { } items, CurrentCurrency: not eSeasonalCurrency.NONE and var sweet })
        {
            m_VOResource = items.GetMissingItemPromptVO(sweet);
        }
        base.Initialize();
        if (Locator.Get<SeasonalProgressionService>()?.SeasonalUIDefinition is { } looks && Locator.Get<SeasonalService>() is { } seasons)
        {
            m_RenderersUsingBaseColorRamp.ForEach(graphic => graphic.Color = looks.GetBaseColor(seasons.ActiveSeasonalID));
            m_RenderersUsingTopColorRamp.ForEach(graphic => graphic.Color = looks.GetTopColor(seasons.ActiveSeasonalID));
        }
    }

    protected override Dictionary<string, object> GetViewClosedDictionary() => new() { ["telemetry_scene_name"] = "seasonal_video", ["skip_triggered"] = true };
}
