using System;
using Engine;
using Engine.Device;

namespace Roded.Serialization;

/// <summary>Which version runs, and which one wrote the player's data last.</summary>
public static class SerializationVersionInfo
{
    private static readonly string s_installVersionKey = $"{typeof(SerializationVersionInfo).FullName}.InstallVersion";

    /// <summary>Null when the game's version is no version.</summary>
    public static Version AppVersion => Read(App.Options.Version);

    /// <summary>Null before the first start.</summary>
    public static Version InstallVersion
    {
        get => Read(Preferences.GetText(s_installVersionKey));
        set => Preferences.SetText(s_installVersionKey, value?.ToString() ?? "");
    }

    private static Version Read(string text) => Version.TryParse(text, out var version) ? version : null;
}
