/*
 * Holds the limits for the rating question and the address of the store page. The asset loads
 * itself when it is enabled, and LoadFromJsonFile then overwrites the starting values; a missing
 * key falls back to the same value as the property's initializer. RateThisAppManager checks the
 * limits, and the stores add what names the app to Url.
 */
using System;
using System.Collections;
using Roded.Configurations;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;

namespace Roded.Ratings;

/// <summary>When a grown-up may be asked to rate the game, and on which page.</summary>
public sealed class RateThisAppConfiguration : FilterableConfiguration
{
    public const string ConfigFilename = "RateThisApp";

    /// <summary>
    /// Starts from the built-in addresses; a table in the file is loaded into it later.
    /// </summary>
    private readonly PlatformSpecificUrl _url = new(Defaults.URL);

    public override string Key => ConfigFilename;

    /// <summary>The store's page without what names the app.</summary>
    public string Url => GetBaseUri(_url.Url);

    public bool UseAgeGate { get; private set; }

    public bool ShowToPaid { get; private set; } = true;

    public int MinLoopsSession { get; private set; } = 2;

    public int MinLoopsLifetime { get; private set; } = 6;

    public int MaxPerSession { get; private set; } = 1;

    /// <summary>The part of an address before its parameters.</summary>
    public static string GetBaseUri(string url)
    {
        // Cuts at "?" first and then at "{": "details?id={0}" becomes "details", and "app/id{0}"
        // becomes "app/id", ready for a number to follow.
        foreach (var end in "?{")
        {
            // A mark at position 0 is not cut, and an address without either mark comes back
            // whole.
            if (url.IndexOf(end, StringComparison.Ordinal) is var at and > 0)
            {
                url = url[..at];
            }
        }
        return url;
    }

    protected override void OnAssetEnabled()
    {
        base.OnAssetEnabled();
        Load();
    }

    protected override void LoadFromJsonFile(JsonFile file)
    {
        // Without a readable file the present values stay.
        if (!Alive(file) || file.Values is not { } root)
        {
            return;
        }
        if (root[Keys.URL] is Hashtable urls)
        {
            _url.Load(urls);
        }
        UseAgeGate = root.GetValue(Keys.UseAgeGate, false);
        ShowToPaid = root.GetValue(Keys.ShowToPaid, true);
        MinLoopsSession = root.GetValue(Keys.MinLoopsSession, 2);
        MinLoopsLifetime = root.GetValue(Keys.MinLoopsLifetime, 6);
        MaxPerSession = root.GetValue(Keys.MaxPerSession, 1);
    }

    /// <summary>
    /// Names as they stand in the file; a value under another name is not found, and its default is
    /// used.
    /// </summary>
    public static class Keys
    {
        public const string URL = "Url";
        public const string UseAgeGate = "UseAgeGate";
        public const string ShowToPaid = "ShowToPaid";
        public const string MinLoopsSession = "MinLoopsSession";
        public const string MinLoopsLifetime = "MinLoopsLifetime";
        public const string MaxPerSession = "MaxPerSession";
    }

    public static class Defaults
    {
        public static readonly Hashtable URL = new()
        {
            ["DEFAULT"] = "",
            ["AMAZON"] = "https://www.amazon.com/gp/mas/dl/android?p={0}",
            ["GOOGLEPLAY"] = "https://play.google.com/store/apps/details?id={0}",
            ["IOS"] = "https://apps.apple.com/app/id{0}",
        };
    }
}
