using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Roded.Saving;
using ZARQ.Seasonal;
using ZARQ.Services;

namespace ZARQ.Minigames;

/// <summary>The card that shows once a day what there is to find in this season.</summary>
public sealed class SeasonalTutorialView : MinigameReadyCheckTutorialView
{
    private const string RampMaterial = "Materials/CardColours";

    /// <summary>What the film shows for each kind of sweet, in the order in which they come.</summary>
    [Authored]
    private List<Pictures> _pictures = [];

    [Authored]
    private List<Image> _sweets = [];

    [Authored, Needed]
    private Image _prize;

    protected override void Initialize()
    {
        // What lies about changes with each prize.
        if (Locator.Get<SeasonalProgressionService>() is { SeasonalItems: { } items, CurrentCurrency: not eSeasonalCurrency.NONE and var kind }
            && _pictures.FindIndex(pictures => pictures.Kind == kind) is >= 0 and var place)
        {
            // The line of the first card speaks of the first kind.
            if (place > 0 || SaveManager.Existing?.Load(m_1stTimeSaveKey, false) == true)
            {
                m_VOResource = items.GetMissingItemPromptVO(kind);
            }
            var shown = _pictures[place];
            _sweets.ForEach(sweet => sweet.Sprite = shown.Sweet);
            // When all is won, the gift is full of sweets.
            _prize.Sprite = items.HasUnlockedAllRewards((int)kind) ? shown.Sweet : shown.Prize;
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

    [Serializable]
    private sealed class Pictures
    {
        public eSeasonalCurrency Kind;
        public Sprite Sweet;
        public Sprite Prize;
    }
}
