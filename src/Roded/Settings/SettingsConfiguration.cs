/*
 * Gathers what the settings screen needs: addresses, flow actions, section switches, custom
 * buttons and the texts of its sub-configurations. Load runs the base class first, then the parts,
 * and last hands the preference names to UserPreferences, which can't save its own switches before
 * that. LoadFromJsonFile lays the values of a file over the defaults, with different rules for
 * keys that are absent. An update of a part is passed on through OnConfigurationUpdated, so
 * listeners need only this object. The reset handler and the game's own disabled sections are
 * static, shared by all instances and emptied before the first scene.
 */
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Configurations;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;
using Roded.Legal;
using Roded.Localization.Configurations;

namespace Roded.Settings;

/// <summary>The pages that the settings lead to.</summary>
public enum SettingsUrlType
{
    /// <summary>
    /// GetUrl answers this, and any value it doesn't know, with an empty text.
    /// </summary>
    None = 0,
    Roded = 1,
    Facebook = 2,
    MoreApps = 3,
    MoreFaq = 4,
    PrivacyPolicy = 5,
    UserAgreement = 6,
    Youtube = 7,
}

/// <summary>Takes the configuration of the settings: a part of their screen.</summary>
public interface ISettingsConfigurable
{
    /// <summary>
    /// SettingsView sets this again at each update of the configuration, so an implementation must
    /// bear repeated calls.
    /// </summary>
    SettingsConfiguration Configuration { set; }
}

/// <summary>The rows of the settings screen, their addresses and their texts.</summary>
public sealed class SettingsConfiguration : FilterableConfiguration
{
    public const string ConfigFilename = "Settings";

    /// <summary>
    /// Kept apart from _disabledSectionIds because LoadFromJsonFile clears that set at each file;
    /// what the game adds here stays until Forget runs.
    /// </summary>
    private static readonly HashSet<string> s_customDisabledSectionsIds = [];

    [Authored]
    private string _ageGateFlowAction = "GO_TO_AGE_GATE";

    [Authored]
    private string _homeButtonFlowAction = "CLOSE";

    /// <summary>
    /// The name under which UserPreferences saves this switch, as with the three below. With
    /// another name, a value saved under the old one is no longer found and the default holds
    /// again.
    /// </summary>
    [Authored]
    private string _mobileDataPreferenceKey = "MobileDataEnabled";

    [Authored]
    private string _musicPreferenceKey = "MusicEnabled";

    [Authored]
    private string _soundEffectsPreferenceKey = "SoundEffectsEnabled";

    [Authored]
    private string _voiceoversPreferenceKey = "VoiceoversEnabled";

    /// <summary>
    /// Templates only: SettingsView puts copies of them among its rows and destroys the copies when
    /// the configuration changes.
    /// </summary>
    [Authored]
    private List<SceneObject> _customButtons = [];

    [Authored]
    private CreditsConfiguration _creditsConfiguration;

    [Authored]
    private HelpConfiguration _helpConfiguration;

    [Authored]
    private PrivacyPolicyConfiguration _privacyPolicyConfiguration;

    [Authored]
    private UserAgreementConfiguration _userAgreementConfiguration;

    [Authored]
    private HelpAndFaqConfiguration _helpAndFaqConfiguration;

    /// <summary>
    /// LoadMap fills these maps in place, which is why they can be readonly. Each must belong to
    /// this instance alone.
    /// </summary>
    private readonly PlatformSpecificUrl _moreAppsUrl = Defaults.MoreAppsURL;
    private readonly PlatformSpecificUrl _rodedUrl = Defaults.RodedURL;
    private readonly LocalizedUrl _privacyPolicyUrl = Defaults.PrivacyPolicy;
    private readonly LocalizedUrl _userAgreementUrl = Defaults.UserAgreement;
    /// <summary>
    /// Replaced as a whole by each file that has values, but always the same set object.
    /// </summary>
    private readonly HashSet<string> _disabledSectionIds = Defaults.DisabledSections;
    private string _facebookUrl = Defaults.FacebookURL;
    private string _youtubeUrl = Defaults.YoutubeURL;

    /// <summary>Resets the game; without it there is no such button. Ours sets none: a child's progress can't be lost by a touch.</summary>
    public static ResetHandler ResetHandler { get; set; }

    /// <summary>Sections that the game itself leaves out.</summary>
    public static HashSet<string> CustomDisabledSectionIds => s_customDisabledSectionsIds;

    public override string Key => ConfigFilename;

    public string AgeGateFlowAction => _ageGateFlowAction;

    /// <summary>
    /// SettingsHeader copies this when it is handed the configuration, so a later change reaches
    /// the button only when the configuration is handed over again.
    /// </summary>
    public string HomeButtonFlowAction { get => _homeButtonFlowAction; set => _homeButtonFlowAction = value; }

    /// <summary>Whether a grown-up is asked for before the settings, and before all that leads out of them.</summary>
    public bool ShouldUseAgeGate { get; private set; } = Defaults.ShouldUseAgegate;

    public bool ShowESRB { get; private set; } = true;

    public ExternalLogo ESRBLogo { get; private set; } = new();

    public List<SceneObject> CustomButtons => _customButtons;

    public string MobileDataPreferenceKey => _mobileDataPreferenceKey;

    public string MusicPreferenceKey => _musicPreferenceKey;

    public string SoundEffectsPreferenceKey => _soundEffectsPreferenceKey;

    public string VoiceoversPreferenceKey => _voiceoversPreferenceKey;

    /// <summary>
    /// Empty both when there is no live part and when the part has no content, so callers needn't
    /// check for null.
    /// </summary>
    public string Credits => IfAlive(_creditsConfiguration)?.Content ?? "";

    public string PrivacyPolicyTitle => TitleOf(_privacyPolicyConfiguration);

    public string PrivacyPolicy => TextOf(_privacyPolicyConfiguration);

    public string UserAgreementTitle => TitleOf(_userAgreementConfiguration);

    public string UserAgreement => TextOf(_userAgreementConfiguration);

    public string HelpAndFaqTitle => TitleOf(_helpAndFaqConfiguration);

    /// <summary>With the address of the page where there is more.</summary>
    public string HelpAndFaq => Alive(_helpAndFaqConfiguration) ? TextOf(_helpAndFaqConfiguration) + GetUrl(SettingsUrlType.MoreFaq) : "";

    /// <summary>
    /// Without a live help part the caller gets a new, empty dictionary.
    /// </summary>
    public Dictionary<string, string> HowToPlay => IfAlive(_helpConfiguration)?.HowToPlay ?? [];

    /// <summary>
    /// Reads the fields anew at each call and drops dead or unset parts, so a part made by LoadPart
    /// is included from then on. The order is that of the array.
    /// </summary>
    private IEnumerable<DynamicConfiguration> SubConfigurations
        => new DynamicConfiguration[] { _creditsConfiguration, _helpConfiguration, _privacyPolicyConfiguration, _userAgreementConfiguration, _helpAndFaqConfiguration }.Where(static one => Alive(one));

    /// <summary>
    /// A section without an id can't be switched off. Otherwise it shows only if neither set
    /// contains the id, for example "RESET"; one set can't overrule the other.
    /// </summary>
    public bool IsSectionEnabled(string id) => string.IsNullOrEmpty(id) || (!_disabledSectionIds.Contains(id) && !s_customDisabledSectionsIds.Contains(id));

    /// <summary>
    /// The address for more questions belongs to the help part, with that class's default when
    /// there is no live part or it gives null. The other addresses are held here.
    /// </summary>
    public string GetUrl(SettingsUrlType type) => type switch
    {
        SettingsUrlType.Roded => _rodedUrl.Url,
        SettingsUrlType.Facebook => _facebookUrl,
        SettingsUrlType.MoreApps => _moreAppsUrl.Url,
        SettingsUrlType.MoreFaq => IfAlive(_helpConfiguration)?.HelpAndFaqUrl ?? HelpConfiguration.Defaults.HelpAndFaqURL.Url,
        SettingsUrlType.PrivacyPolicy => _privacyPolicyUrl.Url,
        SettingsUrlType.UserAgreement => _userAgreementUrl.Url,
        SettingsUrlType.Youtube => _youtubeUrl,
        _ => "",
    };

    /// <summary>
    /// The order matters: the credits and help parts must exist before SubConfigurations is read,
    /// and callers may read the saved switches only after the last step.
    /// </summary>
    public override void Load(string key)
    {
        base.Load(key);
        _creditsConfiguration = LoadPart(_creditsConfiguration);
        _helpConfiguration = LoadPart(_helpConfiguration);
        // Text parts are loaded only where they were authored. Unlike credits and help, a missing
        // one isn't created, and its title and text stay empty.
        foreach (var part in SubConfigurations.OfType<LocalizedTextFileConfiguration>())
        {
            part.Load();
        }
        // Until this has run, the switches in UserPreferences read as their defaults.
        SetUserPreferenceKeys();
    }

    /// <summary>
    /// Covers the parts that are live at this moment. One that is created later gets its
    /// subscription in LoadPart.
    /// </summary>
    protected override void OnAssetEnabled()
    {
        base.OnAssetEnabled();
        foreach (var part in SubConfigurations)
        {
            part.Updated += OnConfigurationUpdated;
        }
    }

    protected override void OnAssetDisabled()
    {
        // By now this includes parts that LoadPart has created, so their subscriptions end here
        // too.
        foreach (var part in SubConfigurations)
        {
            part.Updated -= OnConfigurationUpdated;
        }
        base.OnAssetDisabled();
    }

    /// <summary>
    /// A file that is missing or has no values changes nothing. Otherwise an absent address keeps
    /// its present value, an absent flag goes back to its default, and the list of disabled
    /// sections is replaced.
    /// </summary>
    protected override void LoadFromJsonFile(JsonFile file)
    {
        if (!Alive(file) || file.Values is not { } root)
        {
            return;
        }
        // Cleared only after the check above. If one file lists "RESET" and the next has no list,
        // that section is enabled again unless the game itself leaves it out.
        _disabledSectionIds.Clear();
        LoadMap(root, Keys.PrivacyPolicyUrl, _privacyPolicyUrl);
        LoadMap(root, Keys.UserAgreementUrl, _userAgreementUrl);
        LoadMap(root, Keys.RodedUrl, _rodedUrl);
        // The fallback is the present value, not the default, so an address from an earlier file
        // outlives one that doesn't name it.
        _facebookUrl = root.GetValue(Keys.FacebookUrl, _facebookUrl);
        _youtubeUrl = root.GetValue(Keys.YoutubeUrl, _youtubeUrl);
        LoadMap(root, Keys.MoreAppsUrl, _moreAppsUrl);
        // The fallback is the constant, so a file without this key turns the age gate on again
        // even if an earlier one had turned it off.
        ShouldUseAgeGate = root.GetValue(Keys.ShouldUseAgeGate, Defaults.ShouldUseAgegate);
        ShowESRB = root.GetValue(Keys.ShowESRB, true);
        ESRBLogo = ExternalLogo.Parse(root[Keys.ESRB], Defaults.ESRB);
        // Anything but a list counts as an empty one, entries that aren't texts are skipped, and
        // duplicates merge in the set.
        _disabledSectionIds.UnionWith((root[Keys.DisabledSections] as ArrayList ?? []).OfType<string>());
    }

    private static string TitleOf(LocalizedTextFileConfiguration file) => Alive(file) ? file.Title : "";

    private static string TextOf(LocalizedTextFileConfiguration file) => Alive(file) ? file.GetLocalizedContent() : "";

    /// <summary>
    /// A key that is absent or holds something other than a table leaves the map as it was.
    /// </summary>
    private static void LoadMap(Hashtable root, string key, UrlMap map)
    {
        if (root[key] is Hashtable urls)
        {
            map.Load(urls);
        }
    }

    /// <summary>
    /// Creates and subscribes only when there is no live part, so loading again doesn't subscribe
    /// twice. The caller must store the result, since it may be a new object.
    /// </summary>
    private T LoadPart<T>(T part) where T : DynamicConfiguration, new()
    {
        if (!Alive(part))
        {
            part = Create<T>();
            // Done before the part loads, so an update raised while loading is already heard.
            part.Updated += OnConfigurationUpdated;
        }
        part.Load();
        return part;
    }

    private void SetUserPreferenceKeys()
    {
        UserPreferences.MobileDataEnabledKey = _mobileDataPreferenceKey;
        UserPreferences.MusicEnabledKey = _musicPreferenceKey;
        UserPreferences.SoundEffectsEnabledKey = _soundEffectsPreferenceKey;
        UserPreferences.VoiceoversEnabledKey = _voiceoversPreferenceKey;
    }

    /// <summary>
    /// Hands on the part that changed, so a listener can't assume that the argument is the settings
    /// configuration itself.
    /// </summary>
    private void OnConfigurationUpdated(DynamicConfiguration configuration) => InvokeUpdatedEvent(configuration);

    /// <summary>
    /// Static state can outlive a run, so it is emptied here. A game has to set its reset handler
    /// and its disabled sections after this moment, or they are lost.
    /// </summary>
    [Engine.Frame.StartHook(Engine.Frame.StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        ResetHandler = null;
        s_customDisabledSectionsIds.Clear();
    }

    public static class Keys
    {
        /// <summary>
        /// These names must match those in the configuration file; an entry under another name is
        /// treated as absent.
        /// </summary>
        public const string PrivacyPolicyUrl = "PrivacyPolicyUrl";
        public const string UserAgreementUrl = "UserAgreementUrl";
        public const string RodedUrl = "RodedUrl";
        public const string FacebookUrl = "FacebookUrl";
        public const string YoutubeUrl = "YoutubeUrl";
        public const string MoreAppsUrl = "MoreAppsUrl";
        public const string ShouldUseAgeGate = "ShouldUseAgeGate";
        public const string ShowESRB = "ShowESRB";
        public const string ESRB = "ESRB";
        public const string DisabledSections = "DisabledSections";
    }

    /// <summary>What holds until the configuration says more: no addresses, and all sections.</summary>
    public static class Defaults
    {
        /// <summary>
        /// Also what an absent key means, so only an explicit false in the file drops the gate.
        /// </summary>
        public const bool ShouldUseAgegate = true;
        public const string FacebookURL = "";
        public const string YoutubeURL = "";

        /// <summary>
        /// Builds a new map at each read, as do the three below. A shared one would carry the
        /// addresses of one configuration into the next, because loading fills it in place.
        /// </summary>
        public static PlatformSpecificUrl RodedURL => new();

        public static PlatformSpecificUrl MoreAppsURL => new();

        public static LocalizedUrl PrivacyPolicy => new();

        public static LocalizedUrl UserAgreement => new();

        public static HashSet<string> DisabledSections => [];

        /// <summary>Has no address here: the configuration names it.</summary>
        public static readonly ExternalLogo ESRB = new(Show: true, CanTap: true, Url: "", UseAgeGate: false);
    }

    /// <summary>The ids of the screen's sections, by which the configuration can leave them out.</summary>
    public static class SectionIds
    {
        /// <summary>
        /// Compared as whole texts: disabling "AUDIO" doesn't make IsSectionEnabled refuse
        /// "AUDIO_MUSIC", despite the common beginning.
        /// </summary>
        public const string Advertisements = "ADVERTISEMENTS";
        public const string Audio = "AUDIO";
        public const string AudioMusic = "AUDIO_MUSIC";
        public const string AudioVoiceovers = "AUDIO_VOICEOVERS";
        public const string Credits = "CREDITS";
        public const string HelpAndFaq = "HELP_AND_FAQ";
        public const string HowToPlay = "HOW_TO_PLAY";
        public const string Language = "LANGUAGE";
        public const string MoreRoded = "MORE_RODED";
        public const string PrivacyPolicy = "PRIVACY_POLICY";
        public const string RateThisApp = "RATE_THIS_APP";
        public const string Reset = "RESET";
        public const string SocialNetworking = "SOCIAL_NETWORKING";
        public const string Social = "SOCIAL";
        public const string SocialFacebook = "SOCIAL_FACEBOOK";
        public const string SocialWebsite = "SOCIAL_WEBSITE";
        public const string SocialYoutube = "SOCIAL_YOUTUBE";
        public const string UserAgreement = "USER_AGREEMENT";
        public const string Version = "VERSION";
    }
}
