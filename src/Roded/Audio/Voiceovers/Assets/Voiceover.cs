using Engine.Objects;
using Engine.Sound;

namespace Roded.Audio.Voiceovers.Assets;

/// <summary>A line from the game's own sounds, in the player's language where there is one.</summary>
public class Voiceover : VoiceoverResource
{
    public const string AudioclipPathFormat = "Audio/VO/{0}";
    public const string LocalizedAudioclipPathFormat = "Audio/VO/{0}/{1}";

    /// <summary>The language in which the clip was found last.</summary>
    public string LocalizationKey;

    public SoundClip LocalizedAudioClip;

    [Authored]
    public bool IsLocalized { get; set; } = true;

    /// <summary>Empty takes the resource's own name.</summary>
    [Authored]
    public string AudioClipName { get; set; } = "";

    public void SetAudioClip(SoundClip clip)
    {
    }

    public override void OnEnded()
    {
    }

    public override void OnStarted()
    {
    }

    protected override SoundClip GetAudioClip() => null;
}
