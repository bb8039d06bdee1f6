/*
 * Reads, saves and applies the player's switches, with SaveManager as the store and no copy kept
 * here. SettingsConfiguration must first supply the key names; then Load moves values from legacy
 * keys and applies the saved state to advertisements, sound and voices. Setting a property saves
 * the value and passes it on to whatever it controls, while the methods with saveState can apply
 * it without saving. The generic Load, Save and Delete serve other keys too, and each raises an
 * event for listeners.
 */
using System;
using Engine.Device;
using Engine.Objects;
using Roded.Advertising.Helpers;
using Roded.Audio;
using Roded.Audio.Voiceovers;
using Roded.Debugging;
using Roded.Saving;

namespace Roded.Settings;

/// <summary>The switches that the player has set. A change works at once and is saved.</summary>
public static class UserPreferences
{
    private const string Tag = "Settings";

    public static event Action<string> PreferenceDeleted;
    public static event Action<string, object> PreferenceLoaded;
    public static event Action<string, object> PreferenceSaved;

    // Null until the settings are loaded: nothing can be saved before that.
    public static string MobileDataEnabledKey { get; set; }
    public static string MusicEnabledKey { get; set; }
    public static string SoundEffectsEnabledKey { get; set; }
    public static string VoiceoversEnabledKey { get; set; }

    /// <summary>
    /// Each read goes to the store again and so raises PreferenceLoaded, once the key is known.
    /// </summary>
    public static bool MusicEnabled
    {
        get => LoadFlag(MusicEnabledKey, Defaults.MusicEnabled);
        set => SetMusicEnabled(value, saveState: true);
    }

    public static bool SoundEffectsEnabled
    {
        get => LoadFlag(SoundEffectsEnabledKey, Defaults.SoundEffectsEnabled);
        set => SetSoundEffectsEnabled(value, saveState: true);
    }

    public static bool VoiceoversEnabled
    {
        get => LoadFlag(VoiceoversEnabledKey, Defaults.VoiceoversEnabled);
        set => SetVoiceoversEnabled(value, saveState: true);
    }

    /// <summary>
    /// Setting this only saves it; code that depends on it has to read the value or listen to
    /// PreferenceSaved.
    /// </summary>
    public static bool MobileDataEnabled
    {
        get => LoadFlag(MobileDataEnabledKey, Defaults.MobileDataEnabled);
        set => Save(MobileDataEnabledKey, value);
    }

    /// <summary>
    /// Has a fixed key, so unlike the other switches it doesn't wait for the configuration.
    /// </summary>
    public static bool AdvertisementsEnabled { get => AreAdvertisementsEnabled(); set => SetAdvertisementsEnabled(value); }

    /// <summary>A flag, a number or a text.</summary>
    public static T Load<T>(string key, T defaultValue)
    {
        // Stays the result when there is no save manager; listeners are told of it all the same.
        object value = defaultValue;
        if (SaveManager.Instance is { } saves)
        {
            // The default's own type picks the overload, so Load("x", 3) reads a whole number and
            // Load("x", 3f) a fraction. Null matches none of the type patterns, so a text with a
            // null default needs its own case.
            value = defaultValue switch
            {
                bool flag => saves.Load(key, flag),
                float number => saves.Load(key, number),
                int number => saves.Load(key, number),
                string text => saves.Load(key, text),
                null when typeof(T) == typeof(string) => saves.Load(key, (string)null),
                _ => Refuse("load", typeof(T), defaultValue),
            };
        }
        Guard.Raise(PreferenceLoaded, key, value);
        // The cast holds because each case yields the type of the default, and a refused type
        // yields the default itself.
        return (T)value;
    }

    public static void Save(string key, object value)
    {
        // Before the configuration has loaded, the keys of the switches are null and end here.
        if (string.IsNullOrEmpty(key))
        {
            Devorni.LogError(Tag, "Key is null or empty.");
            return;
        }
        if (value is null)
        {
            Devorni.LogError(Tag, $"Value for key \"{key}\" is null.");
            return;
        }
        var saves = SaveManager.Instance;
        switch (value)
        {
            case bool flag:
                IfAlive(saves)?.Save(key, flag);
                break;
            case float number:
                IfAlive(saves)?.Save(key, number, true);
                break;
            case int number:
                IfAlive(saves)?.Save(key, number, true);
                break;
            case string text:
                IfAlive(saves)?.Save(key, text, true);
                break;
            default:
                Refuse("save", value.GetType(), value);
                break;
        }
        Guard.Raise(PreferenceSaved, key, value);
    }

    public static void Delete(string key)
    {
        SaveManager.Instance?.Remove(key);
        Guard.Raise(PreferenceDeleted, key);
    }

    /// <summary>Applies everything that is saved.</summary>
    public static void Load()
    {
        // Must come first, so that the reads below already find the values from the legacy keys.
        TransferLegacySettings();
        // Also writes the value back, so the default is stored at the first start.
        SetAdvertisementsEnabled(AreAdvertisementsEnabled());
        // These values were just read, so saving them again would only raise needless events.
        SetMusicEnabled(MusicEnabled, saveState: false);
        SetSoundEffectsEnabled(SoundEffectsEnabled, saveState: false);
        SetVoiceoversEnabled(VoiceoversEnabled, saveState: false);
    }

    /// <summary>
    /// Saves before applying. The store holds "enabled" while the audio manager takes "muted",
    /// hence the negation.
    /// </summary>
    public static void SetMusicEnabled(bool isEnabled, bool saveState)
    {
        SaveIf(saveState, MusicEnabledKey, isEnabled);
        AudioManager.Instance?.MuteMusic(!isEnabled);
    }

    public static void SetSoundEffectsEnabled(bool isEnabled, bool saveState)
    {
        SaveIf(saveState, SoundEffectsEnabledKey, isEnabled);
        AudioManager.Instance?.MuteSFX(!isEnabled);
    }

    /// <summary>
    /// Both managers must be told, as each keeps a voice switch of its own.
    /// </summary>
    public static void SetVoiceoversEnabled(bool isEnabled, bool saveState)
    {
        SaveIf(saveState, VoiceoversEnabledKey, isEnabled);
        AudioManager.Instance?.EnableVO(isEnabled);
        VoiceoverManager.Instance?.IsEnabled = isEnabled;
    }

    public static bool AreAdvertisementsEnabled() => Load(Defaults.AdvertisementsEnabledKey, Defaults.AdvertisementsEnabled);

    public static void SetAdvertisementsEnabled(bool isEnabled)
    {
        Save(Defaults.AdvertisementsEnabledKey, isEnabled);
        AdvertisementHelper.AreAdvertisementsEnabled = isEnabled;
    }

    /// <summary>Takes over the switches that older versions have saved under other names.</summary>
    public static void TransferLegacySettings()
    {
        // Runs at each Load, but a key that has been transferred is deleted, so later calls find
        // nothing to do.
        TransferValue(LegacyKeys.MobileDataEnabled, MobileDataEnabledKey, Defaults.MobileDataEnabled);
        TransferValue(LegacyKeys.MusicEnabled, MusicEnabledKey, Defaults.MusicEnabled);
        TransferValue(LegacyKeys.SoundEffectsEnabled, SoundEffectsEnabledKey, Defaults.SoundEffectsEnabled);
        TransferValue(LegacyKeys.VoiceoversEnabled, VoiceoversEnabledKey, Defaults.VoiceoversEnabled);
    }

    /// <summary>
    /// A saved false under "isMusicOn" becomes false under "MusicEnabled", and the old entry goes.
    /// With no target key the old entry stays, so the value can still be taken over later.
    /// </summary>
    public static void TransferValue<T>(string fromKey, string toKey, T defaultValue)
    {
        if (Preferences.Has(fromKey) && !string.IsNullOrEmpty(toKey))
        {
            // Saved under the new key before the old one is deleted, and read with a default of
            // the same type so that the right overload is used.
            Save(toKey, Load(fromKey, defaultValue));
            Delete(fromKey);
        }
    }

    /// <summary>
    /// Without a key the default is returned directly, and PreferenceLoaded isn't raised.
    /// </summary>
    private static bool LoadFlag(string key, bool defaultValue) => string.IsNullOrEmpty(key) ? defaultValue : Load(key, defaultValue);

    private static void SaveIf(bool isSaved, string key, bool value)
    {
        if (isSaved)
        {
            Save(key, value);
        }
    }

    /// <summary>
    /// Returns the value so that it can stand as a case in the switch of Load, which then falls
    /// back to its default.
    /// </summary>
    private static object Refuse(string what, Type type, object value)
    {
        Devorni.LogError(Tag, $"Unable to {what} object of type \"{type.Name}\".");
        return value;
    }

    /// <summary>
    /// Drops listeners and keys left from an earlier run. The keys return when
    /// SettingsConfiguration loads.
    /// </summary>
    [Engine.Frame.StartHook(Engine.Frame.StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        PreferenceDeleted = null;
        PreferenceLoaded = PreferenceSaved = null;
        MobileDataEnabledKey = MusicEnabledKey = SoundEffectsEnabledKey = VoiceoversEnabledKey = null;
    }

    public static class Defaults
    {
        /// <summary>
        /// Taken from AdvertisementHelper, so that both use the same saved entry.
        /// </summary>
        public const string AdvertisementsEnabledKey = AdvertisementHelper.PromoToggleKey;
        public const bool AdvertisementsEnabled = true;
        /// <summary>
        /// The only switch here that is off until the player turns it on.
        /// </summary>
        public const bool MobileDataEnabled = false;
        public const bool MusicEnabled = true;
        public const bool SoundEffectsEnabled = true;
        public const bool VoiceoversEnabled = true;
    }

    public static class LegacyKeys
    {
        public const string AdvertisementsEnabled = "isAdvertisementEnabled";
        /// <summary>
        /// Must stay as it was written to the devices; under another name the saved value wouldn't
        /// be found and transferred.
        /// </summary>
        public const string MobileDataEnabled = "isCellDataEnabled";
        public const string MusicEnabled = "isMusicOn";
        public const string SoundEffectsEnabled = "isSFXOn";
        public const string VoiceoversEnabled = "isVOSFXOn";
    }
}
