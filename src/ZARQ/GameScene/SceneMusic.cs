using Engine.Objects;
using Roded.Audio;

namespace ZARQ.GameScene;

/// <summary>Gives a scene its tune, which takes over gently from the last one.</summary>
public sealed class SceneMusic : SceneComponent
{
    [Authored]
    private string _music = "";

    protected override void OnFirstFrame()
    {
        if (AudioManager.Instance is { } audio)
        {
            audio.SetMusicAsLooping(true);
            audio.PlayBackgroundMusic(_music);
        }
    }
}
