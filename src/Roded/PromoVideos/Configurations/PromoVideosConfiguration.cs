/*
 * Reads promo videos from JSON into a dictionary with one video for each popup kind and a list
 * with the order in which kinds are tried. GetUpSell walks that order, wraps each video in its
 * content class and stops at the first whose ShouldShow agrees. GetPopup ignores the order, so it
 * also finds a video whose kind the list leaves out.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;

namespace Roded.PromoVideos.Configurations;

/// <summary>The films that greet the player, and when they are shown. The built-in configuration has none.</summary>
public sealed class PromoVideosConfiguration : FilterableConfiguration
{
    public static class Keys
    {
        public const string Priority = "Priority";
        public const string Videos = "Videos";
    }

    private readonly Dictionary<PopupType, Video> _videos = [];
    private readonly List<PopupType> _priority = [];

    public override string Key => "PromoVideos";

    /// <summary>Null when there is none of that kind.</summary>
    public Video GetPopup(PopupType type) => _videos.GetValueOrDefault(type);

    /// <summary>The first that is to be shown now, or null.</summary>
    public PromotionalContent GetUpSell()
        => _priority.Select(Make).FirstOrDefault(static content => content?.ShouldShow() == true);

    protected override void LoadFromJsonFile(JsonFile file)
    {
        // Without values the method returns before clearing, so what was loaded earlier stays.
        if (!Alive(file) || file.Values is not { } values)
        {
            return;
        }
        _videos.Clear();
        _priority.Clear();
        foreach (var name in values.GetValue<ArrayList>(Keys.Priority, [nameof(PopupType.Welcome), nameof(PopupType.WhatsNew)]))
        {
            // The first mention of a kind fixes its place: Welcome, WhatsNew, Welcome gives
            // Welcome, WhatsNew.
            if (TryRead(name as string, out var type) && !_priority.Contains(type))
            {
                _priority.Add(type);
            }
        }
        foreach (var entry in values.GetValue<ArrayList>(Keys.Videos, []))
        {
            var video = new Video();
            if (entry is Hashtable table)
            {
                video.Parse(table);
            }
            // Name is null when the entry was no table, since Parse didn't run; the entry then
            // counts as a Welcome that isn't enabled. A later video replaces an earlier one of its
            // kind.
            if (TryRead(video.Name ?? nameof(PopupType.Welcome), out var type))
            {
                _videos[type] = video;
            }
        }
    }

    // No numbers, which would name one as well.
    private static bool TryRead(string name, out PopupType type) => Enum.TryParse(name, out type) && type.ToString() == name;

    /// <summary>
    /// The null case has to come first, or a kind without a video would be wrapped; GetUpSell skips
    /// the null.
    /// </summary>
    private PromotionalContent Make(PopupType type) => (type, GetPopup(type)) switch
    {
        (_, null) => null,
        (PopupType.Welcome, var video) => new WelcomeContent(video),
        (_, var video) => new ReleaseContent(video),
    };
}
