using Engine.Objects;
using Engine.Sound;

namespace ZARQ.Audio;

/// <summary>Three sources for a loop in the world: its beginning, the loop, its end.</summary>
public class LoopingSFX3DHandler : SceneComponent
{
    public const float DEFAULT_PITCH = 1;

    [Authored]
    private SoundSource m_BeginAudioSource;

    [Authored]
    private SoundSource m_LoopingAudioSource;

    [Authored]
    private SoundSource m_EndAudioSource;

    public SoundSource BeginAudioSource => m_BeginAudioSource;

    public SoundSource LoopingAudioSource => m_LoopingAudioSource;

    public SoundSource EndAudioSource => m_EndAudioSource;

    public ZARQAudioManager.AudioSourceData AudioSourceData => null;

    public ZARQAudioManager.eSfxType SFXType { get; set; }

    [AliveOrNull]
    public SoundSource CurrentPlayingAudioSource => null;

    public string CurrentAudioClipName => "";

    public bool IsLoopingSFXPlayingOrPaused => false;

    public bool IsEndAudioSourcePlaying => false;

    /// <summary>Silent, and ready for another loop.</summary>
    public void ResetHandler(Transform parent = null)
    {
    }

    public void ApplyAudioSourceData(ZARQAudioManager.AudioSourceData settings, bool autoSetLoop = true)
    {
    }

    public void SetPitch(float pitch)
    {
    }

    protected virtual void SetAudioSourceData(SoundSource source, ZARQAudioManager.AudioSourceData settings)
    {
    }
}
