using Engine.Objects;
using Roded.Initialization;

namespace Roded.Audio.Voiceovers.Initialization;

public sealed class VoiceoversSettings : ModuleSettings
{
    [Authored]
    private AssetBundleSettings _assetBundleSettings = new();

    [Authored]
    private bool _isAudioEnabled = true;

    public AssetBundleSettings AssetBundleSettings => _assetBundleSettings;

    public bool IsAudioEnabled => _isAudioEnabled;
}
