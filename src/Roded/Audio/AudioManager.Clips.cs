using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Objects;
using Engine.Sound;
using Roded.Localization;
using Roded.Services;

namespace Roded.Audio;

// Finds the clips. Spoken lines may lie in a folder for each language, or come by key.
public sealed partial class AudioManager
{
    public bool UseAddressableVO { get; set; }
    public bool UseLocalizedVO { get; set; }

    public void Initialize() => UseLocalizedVO = true;

    /// <summary>The languages to look in, the player's own first.</summary>
    public static List<string> GetFallbackLocaleIdentifiers()
        => CoreServices.TryGet<ILocalizationService>(out var service) && service.Locale is { } locale
            ? [.. service.GetFallbacks(locale).Select(static fallback => fallback.ID)]
            : [];

    /// <summary>The path has a {0} where the language goes.</summary>
    [AliveOrNull]
    public static T LoadLocalizedResource<T>(string pathFormat) where T : class
        => LocalizedPaths(pathFormat).Select(Resources.Load<T>).FirstOrDefault(static resource => Alive(resource));

    /// <summary>Loaded or not.</summary>
    public static AddressableAudioClip LoadLocalizedAddressableVO(string pathFormat)
    {
        var clip = new AddressableAudioClip();
        _ = LocalizedPaths(pathFormat).Any(clip.Load);
        return clip;
    }

    [AliveOrNull]
    public SoundClip LoadSFXClip(string path, bool isLocalized) => FindClip(path, DefaultSFXPath, isLocalized);

    [AliveOrNull]
    public SoundClip FindSFX(string path) => FindClip(path, DefaultSFXPath);

    [AliveOrNull]
    public SoundClip FindVO(string path, bool isLocalized) => FindClip(path, DefaultVOPath, isLocalized);

    /// <summary>Loaded or not.</summary>
    public AddressableAudioClip FindAddressableVO(string path, bool isLocalized)
    {
        var clip = isLocalized ? LoadLocalizedAddressableVO($"{DefaultVOPath}{{0}}/{path}") : new AddressableAudioClip();
        _ = Alive(clip.Audio) || (!isLocalized && clip.Load(DefaultVOPath + path)) || clip.Load(path);
        return clip;
    }

    /// <summary>The clip in its folder, else where the path itself leads.</summary>
    [AliveOrNull]
    private static SoundClip FindClip(string path, string folder, bool isLocalized = false)
    {
        var clip = isLocalized ? LoadLocalizedResource<SoundClip>($"{folder}{{0}}/{path}") : null;
        clip = Alive(clip) ? clip : Resources.Load<SoundClip>(folder + path);
        return Alive(clip) ? clip : Resources.Load<SoundClip>(path);
    }

    private static IEnumerable<string> LocalizedPaths(string pathFormat)
    {
        ArgumentNullException.ThrowIfNull(pathFormat);
        return GetFallbackLocaleIdentifiers().Where(static id => !string.IsNullOrEmpty(id)).Select(id => pathFormat.Replace("{0}", id));
    }
}
