/*
 * Brings the settings into force at start: loads the configuration, passes on the privacy address,
 * then loads the saved switches and applies them to sound and voices. It also keeps the current
 * configuration for the rest of the code and announces a new one through a static event.
 */
using System;
using Engine.Objects;
using Roded.Audio;
using Roded.Audio.Voiceovers;
using Roded.Configurations;
using Roded.Initialization;
using Roded.Saving.Cloud;
using Roded.Services;
using Roded.UI;
using Roded.WebViews;

namespace Roded.Settings;

/// <summary>Loads the configurations of the settings screen, and applies the player's volumes.</summary>
public sealed class SettingsInitializer : ModuleInitializer
{
    private static SettingsConfiguration s_configuration;

    public static event Action<SettingsConfiguration> ConfigurationUpdated;

    [AliveOrNull]
    public static SettingsConfiguration Configuration => IfAlive(s_configuration);

    public static void OnConfigurationUpdated(DynamicConfiguration config)
    {
        // Updates that carry another kind of configuration are ignored. The new one is stored
        // before the event, so listeners that read Configuration already see it.
        if (ConfigurationUpdated is not null && config is SettingsConfiguration configuration)
        {
            s_configuration = configuration;
            ConfigurationUpdated(configuration);
        }
    }

    protected override void InitializeModule()
    {
        s_configuration = ZUIInitializer.Load<SettingsConfiguration>("DynamicConfigs/Settings");
        NativeWebViewTelemetry.PrivacyPolicyUrl = s_configuration.GetUrl(SettingsUrlType.PrivacyPolicy);
        s_configuration.Updated += OnConfigurationUpdated;
        // Comes after the configuration, which supplies the names of the saved switches.
        UserPreferences.Load();
        if (CoreServices.TryGet<ICloudSaving>(out var cloud))
        {
            // A finished cloud read may have changed the saved values, so they are applied again.
            cloud.ReadComplete += UserPreferences.Load;
        }
        if (AudioManager.Existing is { } audio)
        {
            audio.IsMusicMuted = !UserPreferences.MusicEnabled;
            audio.IsSFXMuted = !UserPreferences.SoundEffectsEnabled;
            audio.IsVOEnabled = UserPreferences.VoiceoversEnabled;
        }
        if (VoiceoverManager.Existing is { } voices)
        {
            voices.IsEnabled = UserPreferences.VoiceoversEnabled;
        }
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;
}
