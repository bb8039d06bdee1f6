using System;
using Engine.Objects;
using ZARQ.Assets;
using ZARQ.Services;

namespace ZARQ.Seasonal;

/// <summary>Shows its asset only in its season.</summary>
public sealed class SeasonalAssetAnchor : BaseAssetAnchor
{
    [Authored]
    private SeasonalID m_SeasonalID;

    /// <summary>The asset is a treat of the season, and changes when another kind of treat is to be collected.</summary>
    [Authored]
    private bool m_IsTreatAnchor;

    public bool IsTreatsAnchor => m_IsTreatAnchor;

    protected override bool IsLarge => true;

    /// <summary>Whether it is the season, and the asset is coming.</summary>
    public bool Initialize(Action<BaseAssetAnchor> onAssetInstantiated)
    {
        Initialize();
        // For an asset that isn't there the whole area would wait.
        if (!IsInitialized || !HasValidReference)
        {
            return false;
        }
        OnAssetInstantiated += onAssetInstantiated;
        DoLoad();
        return true;
    }

    protected override void Initialize()
    {
        Reopen();
        if (Alive(m_AddressableSelector) && m_AddressableSelector is SeasonalAddressableSelector selector && selector.GetSeasonalID(out var season))
        {
            m_SeasonalID = season;
        }
        if (Locator.Get<SeasonalService>() is { } seasons && seasons.IsSeasonalActive(m_SeasonalID))
        {
            base.Initialize();
        }
    }
}
