using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Debugging;

namespace ZARQ.Seasonal;

/// <summary>How meter, gift and pages look in each season.</summary>
public sealed class SeasonalUIDefinition : DataAsset
{
    [Authored]
    private List<SeasonalEventUIData> m_SeasonalUIDatas = [];

    [Authored]
    private List<SeasonalCurrencyUIData> m_SeasonalCurrencyUIDatas = [];

    /// <summary>Of several for one season the first one counts; null when there is none.</summary>
    public SeasonalEventUIData GetEventUIData(SeasonalID season)
    {
        if (m_SeasonalUIDatas.Exists(static data => data.m_SeasonalID == SeasonalID.NONE))
        {
            Devorni.LogError("None seasonal id in UI Datas. Please correct offline");
        }
        return season == SeasonalID.NONE ? null : m_SeasonalUIDatas.Find(data => data.m_SeasonalID == season);
    }

    /// <inheritdoc cref="GetEventUIData"/>
    public SeasonalCurrencyUIData GetCurrencyUIData(eSeasonalCurrency currency)
    {
        if (m_SeasonalCurrencyUIDatas.Exists(static data => data.m_SeasonalCurrency == eSeasonalCurrency.NONE))
        {
            Devorni.LogError("None seasonal currency in UI Datas. Please correct offline");
        }
        return currency == eSeasonalCurrency.NONE ? null : m_SeasonalCurrencyUIDatas.Find(data => data.m_SeasonalCurrency == currency);
    }

    public Texture GetBaseColorRamp(SeasonalID season) => GetEventUIData(season)?.m_BaseColorRamp;

    public Texture GetTopColorRamp(SeasonalID season) => GetEventUIData(season)?.m_TopColorRamp;

    public Material GetTopColorMaterial(SeasonalID season) => GetEventUIData(season)?.m_TopMaterial;

    public Material GetBaseColorMaterial(SeasonalID season) => GetEventUIData(season)?.m_BaseMaterial;

    public Material GetGiftCrateMaterial(SeasonalID season) => GetEventUIData(season)?.m_GiftCrateMaterial;

    public Color GetCrateColor(SeasonalID season) => GetEventUIData(season)?.m_CrateColor ?? Color.White;

    public Color GetBaseColor(SeasonalID season) => GetEventUIData(season)?.m_BaseColor ?? Color.Magenta;

    public Color GetTopColor(SeasonalID season) => GetEventUIData(season)?.m_TopColor ?? Color.Magenta;

    /// <summary>The asset that is seen on the gift.</summary>
    public string GetCurrencyCrateIconID(eSeasonalCurrency currency) => GetCurrencyUIData(currency)?.m_GiftCrateIconID;

    /// <summary>The asset that is in the gift when there is nothing to win.</summary>
    public string GetCurrencyCrateSuperTreatID(eSeasonalCurrency currency) => GetCurrencyUIData(currency)?.m_CrateSuperTreatID;

    [Serializable]
    public sealed class SeasonalEventUIData
    {
        public SeasonalID m_SeasonalID;
        public Color m_CrateColor = Color.White;
        public Texture m_BaseColorRamp;
        public Texture m_TopColorRamp;
        public Color m_BaseColor = Color.White;
        public Color m_TopColor = Color.White;
        public Material m_GiftCrateMaterial;
        public Material m_TopMaterial;
        public Material m_BaseMaterial;
    }

    [Serializable]
    public sealed class SeasonalCurrencyUIData
    {
        public eSeasonalCurrency m_SeasonalCurrency;
        public string m_GiftCrateIconID = "";
        public string m_CrateSuperTreatID = "";
    }
}
