using System.Collections.Generic;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Screen;
using Roded.Saving;
using ZARQ.Seasonal;
using ZARQ.Services;

namespace ZARQ.Minigames;

/// <summary>The card that shows once a day what there is to find in this season.</summary>
public sealed class SeasonalTutorialView : MinigameReadyCheckTutorialView
{
    private const string RampMaterial = "Materials/CardColours";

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
            var season = seasons.ActiveSeasonalID;
            Colour(m_RenderersUsingBaseColorRamp, looks.GetBaseColorRamp(season), looks.GetBaseColor(season));
            Colour(m_RenderersUsingTopColorRamp, looks.GetTopColorRamp(season), looks.GetTopColor(season));
        }
    }

    protected override Dictionary<string, object> GetViewClosedDictionary() => new() { ["telemetry_scene_name"] = "seasonal_video", ["skip_triggered"] = true };

    // A season without a ramp has one colour.
    private static void Colour(List<Graphic> parts, Texture ramp, Color plain)
    {
        if (!Alive(ramp))
        {
            parts.ForEach(part => part.Color = plain);
            return;
        }
        var painted = Resources.Load<Material>(RampMaterial).Copy();
        painted.SetTexture("_RampTex", ramp);
        parts.ForEach(part => (part.Material, part.Color) = (painted, Color.White));
    }
}
