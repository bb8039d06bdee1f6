using System.Collections.Generic;
using ZARQ.Seasonal;
using ZARQ.Services;

namespace ZARQ.Minigames;

/// <summary>The card that shows once a day what there is to find in this season.</summary>
public sealed class SeasonalTutorialView : MinigameReadyCheckTutorialView
{
    protected override void Initialize()
    {
        base.Initialize();
        if (Locator.Get<SeasonalProgressionService>()?.SeasonalUIDefinition is { } looks && Locator.Get<SeasonalService>() is { } seasons)
        {
            m_RenderersUsingBaseColorRamp.ForEach(graphic => graphic.Color = looks.GetBaseColor(seasons.ActiveSeasonalID));
            m_RenderersUsingTopColorRamp.ForEach(graphic => graphic.Color = looks.GetTopColor(seasons.ActiveSeasonalID));
        }
    }

    protected override Dictionary<string, object> GetViewClosedDictionary() => new() { ["telemetry_scene_name"] = "seasonal_video", ["skip_triggered"] = true };
}
