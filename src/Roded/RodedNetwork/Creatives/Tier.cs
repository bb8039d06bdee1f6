/*
 * Holds a group of countries with the film size meant for them, and rewrites film names to that
 * size. The first tier that lists the client's country decides; if there is none, or it names no
 * size, the names stay as they are.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Roded.Configurations;
using Roded.Extensions;

namespace Roded.RodedNetwork.Creatives;

/// <summary>A group of countries that get smaller or larger films.</summary>
public sealed record Tier(string Name, string Resolution, IReadOnlyList<string> Countries)
{
    public static Tier FromHashtable(string name, Hashtable values)
        => new(name, values.GetValue(Keys.Resolution, ""), [.. values.GetValue<ArrayList>(Keys.Countries, []).OfType<string>()]);

    /// <summary>A film's name ends with its size, as in "_720p.mp4".</summary>
    public static void ApplyQualityTier(ConfigURIs videos, IEnumerable<Tier> tiers)
    {
        if (tiers.FirstOrDefault(static tier => tier.Countries.Contains(DataServerClient.ClientCountryCode)) is not { Resolution.Length: > 0 } tier)
        {
            return;
        }
        foreach (var video in videos?.Creatives ?? [])
        {
            // "intro_720p.mp4" splits into "intro", "720p" and "mp4"; the last but one is the
            // size, so a tier of "480p" gives "intro_480p.mp4".
            if (video.URI.Split('_', '.') is [.., { Length: > 0 } resolution, _])
            {
                video.URI = video.URI.Replace(resolution, tier.Resolution, StringComparison.Ordinal);
            }
        }
    }

    public static class Keys
    {
        public const string Resolution = "Resolution";
        public const string Countries = "Countries";
    }
}
