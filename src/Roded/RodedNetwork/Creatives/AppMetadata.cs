using System;
using System.Collections;
using System.Collections.Generic;
using Roded.Extensions;

namespace Roded.RodedNetwork.Creatives;

/// <summary>Another game of the maker, with its pictures and films.</summary>
public sealed class AppMetadata
{
    public ConfigURIs ImageURIInfo { get; private init; }

    public ConfigURIs VideoURIInfo { get; private init; }

    public ConfigURIs IconURIInfo { get; private init; }

    public string Brand { get; private init; }

    /// <summary>Its id in the store.</summary>
    public string StoreKey { get; private init; }

    /// <summary>The code by which everybody asks for it.</summary>
    public string Name { get; private init; }

    /// <summary>Its whole title.</summary>
    public string EndCardText { get; private init; }

    public string AppNameLine1 { get; private init; }

    public string AppNameLine2 { get; private init; }

    public bool CheckUserInterest { get; private init; }

    /// <summary>Whether it is shown without the maker's sign.</summary>
    public bool HideRodedBranding { get; private init; }

    /// <summary>A page of its own, instead of one in a store.</summary>
    public string Url { get; private init; }

    // The picture, icon or film that was drawn last; null before that.

    public string ImageURI => ImageURIInfo?.WeightSelectedURI;

    public string IconURI => IconURIInfo?.WeightSelectedURI;

    public string VideoURI => VideoURIInfo?.WeightSelectedURI;

    public static AppMetadata FromHashtable(string name, Hashtable values, IEnumerable<Tier> tiers)
    {
        ArgumentNullException.ThrowIfNull(values);
        var videos = ConfigURIs.FromArrayList(values[Keys.VideoURI] as ArrayList);
        Tier.ApplyQualityTier(videos, tiers);
        return new AppMetadata
        {
            Name = name,
            Brand = values.GetValue<string>(Keys.Brand, null),
            VideoURIInfo = videos,
            IconURIInfo = ConfigURIs.FromArrayList(values[Keys.IconURI] as ArrayList),
            ImageURIInfo = ConfigURIs.FromArrayList(values[Keys.ImageURI] as ArrayList),
            CheckUserInterest = values.GetValue(Keys.CheckUserInterest, false),
            StoreKey = values.GetValue<string>(Keys.StoreKey, null),
            EndCardText = values.GetValue<string>(Keys.EndCardText, null),
            HideRodedBranding = values.GetValue(Keys.HideRodedBranding, false),
            AppNameLine1 = values.GetValue(Keys.AppNameLine1, ""),
            AppNameLine2 = values.GetValue(Keys.AppNameLine2, ""),
            Url = values.GetValue(Keys.Url, ""),
        };
    }

    /// <summary>Draws anew. Null when there is nothing to draw from.</summary>
    public string SetWeightSelectedURI(ConfigURIs creatives)
    {
        creatives?.CalculateWeightedCreative();
        return creatives?.WeightSelectedURI;
    }

    public static class Keys
    {
        public const string ImageURI = "ImageURI";
        public const string VideoURI = "VideoURI";
        public const string IconURI = "IconURI";
        public const string Brand = "Brand";
        public const string StoreKey = "StoreKey";
        public const string EndCardText = "EndCardText";
        public const string AppNameLine1 = "AppNameLine1";
        public const string AppNameLine2 = "AppNameLine2";
        public const string CheckUserInterest = "CheckUserInterest";
        public const string HideRodedBranding = "HideRodedBranding";
        public const string Url = "Url";
    }
}
