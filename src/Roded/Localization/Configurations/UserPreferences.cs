/*
 * Stores the chosen language as a locale ID through the save manager, where an empty string stands
 * for no choice. Without a manager, loading gives the default and saving does nothing.
 */
using System;
using Roded.Localization.Locales;
using Roded.Saving;

namespace Roded.Localization.Configurations;

/// <summary>The language that the player chose.</summary>
public sealed class UserPreferences
{
    /// <summary>Null when there was no choice.</summary>
    public Locale PreferredLocale
    {
        get => Load(Keys.PreferredLocale, null);
        set => Save(Keys.PreferredLocale, value);
    }

    public static Locale Load(string key, Locale defaultValue)
    {
        ArgumentNullException.ThrowIfNull(key);
        var id = SaveManager.Existing?.Load(key, "");
        // The default covers only a missing choice; a stored ID goes to Locale.Parse whatever it
        // holds.
        return string.IsNullOrEmpty(id) ? defaultValue : Locale.Parse(id);
    }

    public static void Save(string key, Locale locale)
    {
        ArgumentNullException.ThrowIfNull(key);
        // Null is saved as an empty string, which Load reads back as no choice.
        SaveManager.Existing?.Save(key, locale?.ID ?? "", allowICloud: true);
    }

    public static class Keys
    {
        /// <summary>
        /// The last part follows the property's name, so renaming PreferredLocale would change the
        /// key and lose the saved choices.
        /// </summary>
        public static readonly string PreferredLocale = Format(nameof(UserPreferences.PreferredLocale));

        // Saved under these names, whatever the class is called.
        public static string Format(string name) => $"Roded.Localization.Configurations.UserPreferences.{name}";
    }
}
