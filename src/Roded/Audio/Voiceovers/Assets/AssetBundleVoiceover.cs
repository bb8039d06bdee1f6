using System.IO;
using System.Linq;
using Engine;
using Engine.Assets;
using Engine.Objects;
using Engine.Sound;
using Roded.Audio.Voiceovers.Initialization;
using Roded.Initialization;
using Roded.Localization;
using Roded.Platforms;
using Roded.Services;

namespace Roded.Audio.Voiceovers.Assets;

/// <summary>A line from the bundle of the player's language, of which one is open at a time.</summary>
public sealed class AssetBundleVoiceover : VoiceoverResource
{
    private static Bundle s_assetBundle;
    private static string s_localeID;

    // Empty takes the resource's own name.
    [Authored]
    private string _audioClipName = "";

    private SoundClip _audioClip;

    public override void OnEnded() => _audioClip = null;

    public override void OnStarted()
    {
    }

    protected override SoundClip GetAudioClip()
    {
        var localeID = CoreServices.TryGet<ILocalizationService>(out var service) ? service.Locale?.ID : null;
        if (s_localeID != localeID)
        {
            s_assetBundle?.Close();
            (s_assetBundle, s_localeID, _audioClip) = (null, localeID, null);
        }
        s_assetBundle ??= FindBundle(FrameworkSettings.Find<VoiceoversSettings>().AssetBundleSettings) is { } path ? Bundle.Open(path) : null;
        if (!Alive(_audioClip) && s_assetBundle is not null)
        {
            var name = string.IsNullOrEmpty(_audioClipName) ? AssetName : _audioClipName;
            var file = s_assetBundle.Names.FirstOrDefault(file => Path.GetFileNameWithoutExtension(file) == name);
            _audioClip = file is null ? null : Resources.Load<SoundClip>(Path.ChangeExtension(file, null));
        }
        return IfAlive(_audioClip);
    }

    // A downloaded bundle goes before the one that came with the game.
    private static string FindBundle(AssetBundleSettings settings)
    {
        var platform = CoreServices.TryGet<IPlatformService>(out var service) ? PlatformDirectoryResolver.GetPlatformName(service.Type) : "";
        var streamingAssets = CoreServices.TryGet<IApplicationService>(out var application) ? application.StreamingAssets : null;
        foreach (var identifier in AudioManager.GetFallbackLocaleIdentifiers().Where(static identifier => !string.IsNullOrEmpty(identifier)))
        {
            var file = $"{settings.BaseFileName}.{identifier.ToLowerInvariant()}";
            var path = Path.Combine(settings.RelativePath, platform, settings.FileExtension.Length > 0 ? $"{file}.{settings.FileExtension}" : file);
            var downloaded = Path.Combine(App.Options.UserFolder, path);
            if (File.Exists(downloaded))
            {
                return downloaded;
            }
            var builtIn = Path.Combine(App.Options.ContentRoot, path);
            if (streamingAssets?.FileExists(builtIn) == true)
            {
                return builtIn;
            }
        }
        return null;
    }
}
