using Engine.Sound;

namespace Roded.Audio.Voiceovers.Assets;

/// <summary>A line that is loaded by its key.</summary>
public sealed class AddressableVoiceover : VoiceoverResource
{
    public override void OnEnded()
    {
    }

    public override void OnStarted()
    {
    }

    protected override SoundClip GetAudioClip() => null;
}
