/*
 * Supplies the settings by which gates choose and show their questions: a general kind, exceptions
 * for single places, age limits, buttons and exit pictures. Values start from Defaults, and
 * LoadFromJsonFile replaces them with what the file holds under the names in Keys.
 * AgeGateInitializer loads an instance and passes on its changes. AgeGateView then asks
 * GetLocationOverride, or AgeGateChallengeType when no place is known, before it falls back on the
 * kind its caller wanted.
 */
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Roded.Configurations;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;

namespace Roded.AgeGates;

/// <summary>How the gates ask, here and there.</summary>
public sealed class AgeGateConfiguration : FilterableConfiguration
{
    private readonly Dictionary<string, AgeGateChallengeType> _overridenChallengeLocations = [];
    private bool _showESRBLogoInExitGate = Defaults.ShowExitGateEsrbLogo;
    private List<string> _exitGateImages = Defaults.ExitGateImages;

    public override string Key => "AgeGate";

    public bool ShowESRBLogoInExitGate => _showESRBLogoInExitGate;

    /// <summary>
    /// Without an array in the file this is the very list in Defaults, so whoever reads it must
    /// leave it unchanged.
    /// </summary>
    public List<string> ExitGateImages => _exitGateImages;

    public int MaximumAge { get; set; } = Defaults.MaximumAge;

    public int MinimumAge { get; set; } = Defaults.MinimumAge;

    public bool ShowCloseButton { get; set; } = Defaults.ShowCloseButton;

    /// <summary>Seconds between a valid age and the light on the button that confirms it.</summary>
    public float AgeEnteredDelay { get; set; } = Defaults.AgeEnteredDelay;

    public bool FullScreenCloseButtonEnabled { get; set; } = Defaults.FullScreenCloseButtonEnabled;

    /// <summary>Of every gate that doesn't insist on its own kind.</summary>
    public AgeGateChallengeType AgeGateChallengeType { get; set; } = Defaults.DefaultAgeGateChallengeType;

    /// <summary>
    /// A place without an entry gets the general kind. An entry may itself be Default, which
    /// AgeGateView takes as the general kind too. The location must not be null, since a dictionary
    /// refuses such a key.
    /// </summary>
    public AgeGateChallengeType GetLocationOverride(string location) => _overridenChallengeLocations.GetValueOrDefault(location, AgeGateChallengeType);

    protected override void LoadFromJsonFile(JsonFile file)
    {
        // Leaves before the first assignment, so a dead or empty file changes nothing.
        if (!Alive(file) || file.Values is not { } root)
        {
            return;
        }
        // No grown-up may be too young or too old for it.
        MaximumAge = root.GetValue(Keys.MaximumAge, Defaults.MaximumAge).Within(100, 200, Keys.MaximumAge);
        MinimumAge = root.GetValue(Keys.MinimumAge, Defaults.MinimumAge).Within(0, 18, Keys.MinimumAge);
        ShowCloseButton = root.GetValue(Keys.ShowCloseButton, Defaults.ShowCloseButton);
        AgeEnteredDelay = root.GetValue(Keys.AgeEnteredDelay, Defaults.AgeEnteredDelay).Within(0, 10, Keys.AgeEnteredDelay);
        FullScreenCloseButtonEnabled = root.GetValue(Keys.FullScreenCloseButtonEnabled, Defaults.FullScreenCloseButtonEnabled);
        // Only some kinds can be named here: the others need a screen or answers of their own.
        AgeGateChallengeType = AgeGate.GetChallengeType(root.GetValue(Keys.DefaultAgeGateChallengeType, Defaults.DefaultAgeGateChallengeType).ToString());
        _showESRBLogoInExitGate = root.GetValue(Keys.ShowExitGateEsrbLogo, Defaults.ShowExitGateEsrbLogo);
        // Entries are turned to text one by one, and a null stays null in the list; anything but
        // an array brings back the default pictures.
        _exitGateImages = root[Keys.ExitGateImages] is ArrayList images ? [.. images.Cast<object>().Select(static image => image?.ToString())] : Defaults.ExitGateImages;
        if (root[Keys.AgeGateOverrides] is Hashtable overrides)
        {
            // Cleared first, so that a place which the new table no longer names returns to the
            // general kind.
            _overridenChallengeLocations.Clear();
            foreach (DictionaryEntry entry in overrides)
            {
                _overridenChallengeLocations[(string)entry.Key] = AgeGate.GetChallengeType(entry.Value?.ToString());
            }
        }
    }

    /// <summary>
    /// These names stand in the configuration file, so a changed string makes an existing entry go
    /// unread.
    /// </summary>
    public static class Keys
    {
        public const string MaximumAge = "MaximumAge";
        public const string MinimumAge = "MinimumAge";
        public const string ShowCloseButton = "ShowCloseButton";
        public const string AgeEnteredDelay = "AgeEnteredDelay";
        public const string ShowExitGateEsrbLogo = "ShowESRBLogoInExitGate";
        public const string ExitGateImages = "ExitGateImages";
        public const string FullScreenCloseButtonEnabled = "FullScreenCloseButtonEnabled";
        public const string DefaultAgeGateChallengeType = "DefaultAgeGateChallengeType";
        public const string AgeGateOverrides = "AgeGateOverrides";
    }

    /// <summary>
    /// Used twice: before a file is read, and for a value that the file leaves out.
    /// </summary>
    public static class Defaults
    {
        public const int MaximumAge = 114;
        public const int MinimumAge = 0;
        public const bool ShowCloseButton = true;
        public const bool ShowExitGateEsrbLogo = true;
        public const float AgeEnteredDelay = 0;
        public const bool FullScreenCloseButtonEnabled = true;
        public const AgeGateChallengeType DefaultAgeGateChallengeType = AgeGates.AgeGateChallengeType.Default;

        public static readonly List<string> ExitGateImages = ["APPLE", "CLOUD", "FLOWER", "HEART", "HOUSE", "LEAF", "AIRPLANE", "STAR", "SUN"];
    }
}
