using Engine.Objects;
using Roded.Audio;

namespace ZARQ.WorldObjects;

/// <summary>Plays a looping sound at the object's place until it is stopped.</summary>
public class LoopAudioBehaviour : WorldObjectBehavior
{
    /// <summary>The name with which the loop is stopped.</summary>
    [Authored]
    protected string m_AudioID = "";

    [Authored]
    protected string m_LoopStartAudio = "";

    [Authored]
    protected string m_LoopAudio = "";

    [Authored]
    protected string m_LoopEndAudio = "";

    [Authored]
    protected float m_3DRange = 15;

    [Authored]
    protected bool m_PlayOnInitialize;

    [Authored]
    protected bool m_StopOnDeactivate;

    private const float MIN_DISTANCE = 1;
    private const float SPREAD = 75;

    private bool m_IsInitialized;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_IsInitialized = true;
        if (m_PlayOnInitialize && SceneObject.ActiveInHierarchy)
        {
            StartLoop();
        }
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (!m_PlayOnInitialize)
        {
            StartLoop();
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (m_StopOnDeactivate)
        {
            StopLoop();
        }
    }

    public override void Dispose()
    {
        StopLoop();
        base.Dispose();
    }

    protected override void OnEnabled()
    {
        if (m_PlayOnInitialize && m_IsInitialized)
        {
            StartLoop();
        }
    }

    protected override void OnDisabled() => StopLoop();

    private void StartLoop()
    {
        AudioManager.Existing?.OnSFXStatusChanged += OnSoundsSwitched;
        Play();
    }

    private void StopLoop()
    {
        AudioManager.Existing?.OnSFXStatusChanged -= OnSoundsSwitched;
        ZARQAudioManager.Existing?.StopLooping3DSFX(m_AudioID, SceneObject);
    }

    // A loop that was to begin while the sounds were switched off begins now.
    private void OnSoundsSwitched(bool isMuted)
    {
        if (!isMuted && ZARQAudioManager.Existing?.IsLooping3DSFXPlaying(m_AudioID, SceneObject) == false)
        {
            Play();
        }
    }

    private void Play() => ZARQAudioManager.Instance.Play3DLoopingSFXAtPosition(SceneObject, ZARQAudioManager.eSfxType.SFX, Transform.Position,
        m_LoopStartAudio, m_LoopAudio, m_LoopEndAudio, m_AudioID,
        new ZARQAudioManager.AudioSourceData(isLooping: true, minDistance: MIN_DISTANCE, maxDistance: m_3DRange, spread: SPREAD, useLowPassFilter: true));
}
