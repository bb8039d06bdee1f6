using System;
using System.Collections.Generic;
using System.Globalization;
using Engine.Assets;
using Engine.Objects;
using Roded.Saving;
using ZARQ.Utilities;

namespace ZARQ.Assets;

/// <summary>One of several in their order, and the next one on each day that the player comes back; after the last the first again.</summary>
public sealed class DailyAddressableSelector : AddressableSelector
{
    private const string DayFormat = "yyyy-MM-dd";

    [Authored]
    private List<AssetReference> _assetReferences = [];

    /// <summary>Under which name it remembers how far it is, another one for each place.</summary>
    [Authored]
    private string _remembersAs = "";

    public override bool IsDynamicAddress => true;

    private string PlaceKey => $"{_remembersAs}Place";

    private string DayKey => $"{_remembersAs}Day";

    public override AssetReference GetAssetReference()
    {
        if (_assetReferences.Count == 0)
        {
            return null;
        }
        var saves = SaveManager.Instance;
        var today = ValidatedTimeHelper.CurrentTime.ToString(DayFormat, CultureInfo.InvariantCulture);
        var day = saves.Load(DayKey, "");
        var place = Math.Max(saves.Load(PlaceKey, 0), 0);
        if (day != today)
        {
            place = day == "" ? 0 : place + 1;
            saves.Save(PlaceKey, place, true);
            saves.Save(DayKey, today, true);
        }
        return _assetReferences[place % _assetReferences.Count];
    }
}
