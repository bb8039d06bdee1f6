using System;
using System.Collections.Generic;
using Engine;
using Engine.Assets;
using Engine.Objects;
using Engine.Sound;

namespace Roded.Audio.Voiceovers.Assets;

/// <summary>A line from the game's own sounds, in the player's language where there is one.</summary>
public class Voiceover : VoiceoverResource
{
    public const string AudioclipPathFormat = "Audio/VO/{0}";
    public const string LocalizedAudioclipPathFormat = "Audio/VO/{0}/{1}";

    /// <summary>The language in which the clip was found last.</summary>
    [NotAuthored]
    public string LocalizationKey;

    [NotAuthored]
    public SoundClip LocalizedAudioClip;

    // Set by content or code. A clip that is found by name is kept only while it is heard.
    [Authored]
    private SoundClip _audioClip;

    private SoundClip _foundClip;

    [Authored]
    public bool IsLocalized { get; set; } = true;

    /// <summary>Empty takes the resource's own name.</summary>
    [Authored]
    public string AudioClipName { get; set; } = "";

    /// <summary>Given directly, it is the answer in every language.</summary>
    public void SetAudioClip(SoundClip clip)
    {
        _audioClip = clip;
        AudioClipName = Alive(clip) ? clip.Name : AudioClipName;
    }

    public override bool Equals(VoiceoverResource other) => base.Equals(other) && other is Voiceover line && IsLocalized == line.IsLocalized;

    public override void OnEnded() => _foundClip = LocalizedAudioClip = null;

    public override void OnStarted()
    {
    }

    /// <summary>The clip in one of the player's languages, the nearest first, or null.</summary>
    [AliveOrNull]
    public SoundClip GetLocalizedAudioClip(string name) => GetLocalizedAudioClip(name, AudioManager.GetFallbackLocaleIdentifiers(), false);

    /// <inheritdoc cref="GetLocalizedAudioClip(string)"/>
    [AliveOrNull]
    public SoundClip GetLocalizedAudioClip(string name, string identifier, bool setKey) => GetLocalizedAudioClip(name, [identifier], setKey);

    /// <inheritdoc cref="GetLocalizedAudioClip(string)"/>
    /// <param name="setKey">Remembers the language.</param>
    [AliveOrNull]
    public SoundClip GetLocalizedAudioClip(string name, IReadOnlyList<string> identifiers, bool setKey)
    {
        for (var i = 0; IsLocalized && i < identifiers.Count; i++)
        {
            if (Resources.Load<SoundClip>(string.Format(LocalizedAudioclipPathFormat, identifiers[i], name)) is { } clip)
            {
                LocalizationKey = setKey ? identifiers[i] : LocalizationKey;
                return clip;
            }
        }
        return null;
    }

    protected override SoundClip GetAudioClip()
    {
        try
        {
            return FindAudioClip();
        }
        catch (Exception exception)
        {
            EngineLog.Error($"Exception encountered: {exception.Message}.\nStack Trace:\n{exception.StackTrace}", this);
            return IfAlive(_audioClip);
        }
    }

    [AliveOrNull]
    private SoundClip FindAudioClip()
    {
        AudioClipName = string.IsNullOrEmpty(AudioClipName) ? AssetName : AudioClipName;
        if (Alive(_audioClip) || Alive(_foundClip))
        {
            return Alive(_audioClip) ? _audioClip : _foundClip;
        }
        var identifiers = AudioManager.GetFallbackLocaleIdentifiers();
        if (!Alive(LocalizedAudioClip) || !identifiers.Contains(LocalizationKey))
        {
            LocalizedAudioClip = GetLocalizedAudioClip(AudioClipName, identifiers, true);
        }
        if (!string.IsNullOrEmpty(LocaleOverride) && GetLocalizedAudioClip(AudioClipName, LocaleOverride, true) is { } wanted)
        {
            LocalizedAudioClip = wanted;
        }
        return Alive(LocalizedAudioClip) ? LocalizedAudioClip : _foundClip = Resources.Load<SoundClip>(string.Format(AudioclipPathFormat, AudioClipName));
    }
}
