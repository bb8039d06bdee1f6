using Engine.Objects;
using Engine.Sound;

namespace ZARQ.Audio;

/// <summary>One of the sources that sounds in the world take turns with.</summary>
public sealed class AudioSourceHandler : SceneComponent
{
    [Authored]
    private SoundSource m_AudioSource;

    public SoundSource AudioSource => m_AudioSource;

    public ZARQAudioManager.AudioSourceData AudioSourceData => null;

    /// <summary>Whose sound it plays.</summary>
    public EngineObject SfxId { get; set; }

    public ZARQAudioManager.eSfxType SFXType { get; set; }

    public bool IsPlayingOrPaused => false;

    /// <summary>Silent, nobody's, and as it was made.</summary>
    public void ResetHandler(Transform parent = null)
    {
    }

    public void ApplyAudioSourceData(ZARQAudioManager.AudioSourceData settings)
    {
    }
}
