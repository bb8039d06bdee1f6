using Engine.Objects;
using Engine.Sound;
using AudioSourceData = ZARQAudioManager.AudioSourceData;

namespace ZARQ.Audio;

/// <summary>One of the sources that sounds in the world take turns with.</summary>
public sealed class AudioSourceHandler : SceneComponent
{
    [Authored, Needed]
    private SoundSource m_AudioSource;

    private AudioSourceData m_InitialAudioSourceData;

    public SoundSource AudioSource => m_AudioSource;

    public AudioSourceData AudioSourceData { get; private set; }

    /// <summary>The object to which the sound belongs.</summary>
    public EngineObject SfxId { get; set; }

    public ZARQAudioManager.eSfxType SFXType { get; set; }

    public bool IsPlayingOrPaused => m_AudioSource.IsPlayingOrPaused();

    /// <summary>Silent, nobody's, and as it was made.</summary>
    public void ResetHandler(Transform parent = null)
    {
        Transform.PutUnder(parent);
        m_AudioSource.Stop();
        m_AudioSource.Clip = null;
        ApplyAudioSourceData(m_InitialAudioSourceData);
        SfxId = null;
    }

    public void ApplyAudioSourceData(AudioSourceData settings)
    {
        AudioSourceData = settings;
        // How wide it sounds stays as it was made.
        var spread = m_AudioSource.Spread;
        m_AudioSource.Apply(settings);
        m_AudioSource.Spread = spread;
    }

    protected override void OnCreated() => m_InitialAudioSourceData = new AudioSourceData(
        m_AudioSource.IsLooping, m_AudioSource.Volume, m_AudioSource.SpatialBlend, m_AudioSource.MinDistance, m_AudioSource.MaxDistance,
        m_AudioSource.Rolloff, m_AudioSource.Spread);

    protected override void OnDestroyed() => SfxId = null;
}
