using System;
using Roded.RodedNetwork.Creatives;

namespace Roded.RodedNetwork.Drawer;

/// <summary>A game in the drawer. Its data are in the catalogue.</summary>
public sealed class CrossPromoAppData(string appAcronym)
{
    /// <summary>Null when the catalogue has forgotten it.</summary>
    public AppMetadata AppMetadata => RodedNetworkCreativesConfiguration.GetAppMetadata(appAcronym);

    public string StoreKey => AppMetadata?.StoreKey;

    public string AppFullTitle => AppMetadata?.EndCardText;

    /// <summary>The icon that was drawn last; null before that.</summary>
    public string TrayIconImagePath => AppMetadata?.IconURI;

    public bool CheckUserInterest => AppMetadata?.CheckUserInterest ?? false;

    /// <summary>Draws another icon, from those that are here if there are any.</summary>
    public void CalculateWeightedCreative(Predicate<string> isHere) => AppMetadata?.IconURIInfo?.CalculateWeightedCreative(isHere);
}
