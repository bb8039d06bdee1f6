using Engine.Objects;
using Roded.Audio.Voiceovers.Assets;

namespace Roded.Audio.Voiceovers.Behaviours;

/// <summary>Says its line when it is called, from a button or a timeline.</summary>
public sealed class VoiceoverBehaviour : SceneComponent
{
    [Authored]
    private VoiceoverResource _voiceover;

    public void Play()
    {
        if (Alive(_voiceover))
        {
            VoiceoverManager.Existing?.Play(_voiceover);
        }
    }
}
