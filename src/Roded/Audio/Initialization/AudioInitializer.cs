using Roded.Initialization;

namespace Roded.Audio.Initialization;

/// <summary>From here on there is sound, and the game's pause holds all of it but the music.</summary>
public sealed class AudioInitializer : ModuleInitializer<AudioSettings>
{
    protected override void InitializeModule()
    {
        var audio = AudioManager.Instance;
        audio.IsMusicMuted = !Settings.IsMusicEnabled;
        audio.IsSFXMuted = !Settings.IsSoundEffectsEnabled;
        audio.IsVOEnabled = Settings.IsVoiceoversEnabled;
        audio.UseLocalizedVO = Settings.IsVoiceoverLocalized;
        audio.UseAddressableVO = Settings.IsVoiceOverAddressable;
        audio.SceneObject.AddComponent<AudioManagerPauseHandler>();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !AudioManager.IsInstanceNull;
}
