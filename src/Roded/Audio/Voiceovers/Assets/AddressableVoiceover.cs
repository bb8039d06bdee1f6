using Engine.Sound;
using Roded.Localization;
using Roded.Localization.Locales;
using Roded.Services;

namespace Roded.Audio.Voiceovers.Assets;

/// <summary>A line that is loaded by its key, in the player's language where there is one.</summary>
public sealed class AddressableVoiceover : VoiceoverResource
{
    private AddressableAudioClip _clip;
    private Locale _locale;

    public override void OnEnded() => Release();

    public override void OnStarted()
    {
    }

    protected override void OnAssetDestroyed() => Release();

    protected override SoundClip GetAudioClip()
    {
        var locale = CoreServices.TryGet<ILocalizationService>(out var service) ? service.Locale : null;
        if (_locale != locale)
        {
            Release();
            _locale = locale;
        }
        _clip ??= Find();
        PlaybackDuration = _clip.Duration;
        return _clip.Audio;
    }

    private AddressableAudioClip Find()
    {
        var clip = string.IsNullOrEmpty(LocaleOverride)
            ? AudioManager.LoadLocalizedAddressableVO($"{AudioManager.DefaultVOPath}{{0}}/{AssetName}")
            : new AddressableAudioClip();
        if (!string.IsNullOrEmpty(LocaleOverride))
        {
            clip.Load($"{AudioManager.DefaultVOPath}{LocaleOverride}/{AssetName}");
        }
        if (!Alive(clip.Audio))
        {
            clip.Load(AudioManager.DefaultVOPath + AssetName);
        }
        return clip;
    }

    private void Release()
    {
        _clip?.Unload();
        _clip = null;
    }
}
