using Roded.Initialization;

namespace Roded.Audio.Voiceovers.Initialization;

/// <summary>From here on somebody speaks.</summary>
public sealed class VoiceoversInitializer : ModuleInitializer<VoiceoversSettings>
{
    protected override void InitializeModule()
    {
        VoiceoverManager.Instance.IsEnabled = Settings.IsAudioEnabled;
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !VoiceoverManager.IsInstanceNull;
}
