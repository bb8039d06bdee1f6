using Engine.Objects;
using Engine.Sound;
using AudioSourceData = ZARQAudioManager.AudioSourceData;

namespace ZARQ.Audio;

/// <summary>Three sources for a loop in the world: its beginning, the loop, its end.</summary>
public class LoopingSFX3DHandler : SceneComponent
{
    public const float DEFAULT_PITCH = 1;

    [Authored, Needed]
    private SoundSource m_BeginAudioSource;

    [Authored, Needed]
    private SoundSource m_LoopingAudioSource;

    [Authored]
    private SoundSource m_EndAudioSource;

    public SoundSource BeginAudioSource => m_BeginAudioSource;

    public SoundSource LoopingAudioSource => m_LoopingAudioSource;

    public SoundSource EndAudioSource => m_EndAudioSource;

    /// <summary>Null since the last reset.</summary>
    public AudioSourceData AudioSourceData { get; private set; }

    public ZARQAudioManager.eSfxType SFXType { get; set; }

    [AliveOrNull]
    public SoundSource CurrentPlayingAudioSource => System.Array.Find(Sources, static source => source.IsPlaying);

    /// <summary>Empty when nothing is heard or held.</summary>
    public string CurrentAudioClipName => System.Array.Find(Sources, static source => source.IsPlayingOrPaused()) is { } source ? source.Clip.Name : "";

    public bool IsLoopingSFXPlayingOrPaused => m_BeginAudioSource.IsPlayingOrPaused() || m_LoopingAudioSource.IsPlayingOrPaused() || IsEndAudioSourcePlaying;

    public bool IsEndAudioSourcePlaying => Alive(m_EndAudioSource.Clip) && m_EndAudioSource.IsPlaying;

    // Kept, as each change of volume or pitch needs them.
    private SoundSource[] Sources => field ??= [m_BeginAudioSource, m_LoopingAudioSource, m_EndAudioSource];

    /// <summary>Silent, and ready for another loop.</summary>
    public void ResetHandler(Transform parent = null)
    {
        Transform.PutUnder(parent);
        foreach (var source in Sources)
        {
            source.Stop();
            source.Clip = null;
        }
        SetPitch(DEFAULT_PITCH);
        AudioSourceData = null;
        SetLoops();
    }

    public void ApplyAudioSourceData(AudioSourceData settings, bool autoSetLoop = true)
    {
        AudioSourceData = settings;
        foreach (var source in Sources)
        {
            SetAudioSourceData(source, settings);
        }
        if (autoSetLoop)
        {
            SetLoops();
        }
    }

    public void SetPitch(float pitch)
    {
        foreach (var source in Sources)
        {
            source.Pitch = pitch;
        }
    }

    public void SetVolume(float volume)
    {
        foreach (var source in Sources)
        {
            source.Volume = volume;
        }
    }

    protected virtual void SetAudioSourceData(SoundSource source, AudioSourceData settings) => source.Apply(settings);

    private void SetLoops() => (m_BeginAudioSource.IsLooping, m_LoopingAudioSource.IsLooping, m_EndAudioSource.IsLooping) = (false, true, false);
}
