using Engine.Sound;

namespace Roded.Audio.Voiceovers.Assets;

/// <summary>A line from the bundle of the player's language.</summary>
public sealed class AssetBundleVoiceover : VoiceoverResource
{
    public override void OnEnded()
    {
    }

    public override void OnStarted()
    {
    }

    protected override SoundClip GetAudioClip() => null;
}
