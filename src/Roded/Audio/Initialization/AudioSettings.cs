using Engine.Objects;
using Roded.Initialization;

namespace Roded.Audio.Initialization;

/// <summary>The volumes before the player has chosen others, and the source of spoken lines.</summary>
public sealed class AudioSettings : ModuleSettings
{
    [Authored]
    private bool _isMusicEnabled = true;

    [Authored]
    private bool _isSoundEffectsEnabled = true;

    [Authored]
    private bool _isVoiceoversEnabled = true;

    [Authored]
    private bool _isVoiceoverLocalized = true;

    [Authored]
    private bool _isVoiceOverAddressable;

    public bool IsMusicEnabled => _isMusicEnabled;
    public bool IsSoundEffectsEnabled => _isSoundEffectsEnabled;
    public bool IsVoiceoversEnabled => _isVoiceoversEnabled;
    public bool IsVoiceoverLocalized => _isVoiceoverLocalized;
    public bool IsVoiceOverAddressable => _isVoiceOverAddressable;
}
