using System;
using Engine.Assets;
using Engine.Objects;
using ZARQ.Assets;
using ZARQ.Services;

namespace ZARQ.Seasonal;

/// <summary>Lets an anchor show something else in each season. The first that fits stays.</summary>
public sealed class SeasonalAddressableSelector : AddressableSelector
{
    [Authored]
    private SeasonalKey[] m_Keys = [];

    [Authored]
    private bool m_IsDynamicAddress;

    private int m_ChosenKeyIndex = -1;

    public override bool IsDynamicAddress => m_IsDynamicAddress;

    public override AssetReference GetAssetReference() => SetActiveSeasonalKey() ? m_Keys[m_ChosenKeyIndex].AssetReference : null;

    /// <summary>Whether there is something for now, and for which season it is.</summary>
    public bool GetSeasonalID(out SeasonalID season)
    {
        var isFound = SetActiveSeasonalKey();
        season = isFound ? m_Keys[m_ChosenKeyIndex].SeasonalID : SeasonalID.NONE;
        return isFound;
    }

    private bool SetActiveSeasonalKey()
    {
        if (m_ChosenKeyIndex < 0 && Locator.Get<SeasonalService>() is { } seasons)
        {
            m_ChosenKeyIndex = Array.FindIndex(m_Keys, key => seasons.IsSeasonalActive(key.SeasonalID));
        }
        return m_ChosenKeyIndex >= 0;
    }

    [Serializable]
    public struct SeasonalKey
    {
        public AssetReference AssetReference;
        public SeasonalID SeasonalID;
    }
}
