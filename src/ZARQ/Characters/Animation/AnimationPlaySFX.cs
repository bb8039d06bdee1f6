using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using Roded.Audio;
using Roded.Extensions;

namespace ZARQ.Characters.Animation;

/// <summary>Lets a state be heard: one sound at its start or in each round, others at their moment, or a loop.</summary>
public class AnimationPlaySFX : LoopableStateBehaviour
{
    [Authored]
    private bool m_PlayRandomSfxAsUi;

    [Authored]
    private bool m_PlayRandomSFXAs3D;

    [Authored]
    private float m_3DRange = 15;

    /// <summary>One of these sounds is played, by chance.</summary>
    [Authored]
    private List<string> m_RandomSFX = [];

    [Authored]
    private bool m_PlayRandomSFXEveryLoop;

    [Authored]
    private float m_RandomSFXDelay;

    [Authored]
    private ZARQAudioManager.sSFXTrigger[] m_TimedSFXs = [];

    [Authored]
    private float m_Volume = 1;

    [Authored]
    private bool _disabled;

    [Authored]
    private string _stateID = "";

    [Authored]
    private bool _loopSfx;

    [Authored]
    private bool _is3D;

    /// <summary>The sounds before, during and after the loop.</summary>
    [Authored]
    private string _start = "";

    [Authored]
    private string _loop = "";

    [Authored]
    private string _end = "";

    /// <summary>{0} is the animated object's name.</summary>
    [Authored]
    private string _sfxTag = "";

    private Animator _animator;
    private CharacterName m_CurrentCharacter;

    public bool Disabled
    {
        get => _disabled;
        set
        {
            _disabled = value;
            if (value)
            {
                StopLoop();
            }
        }
    }

    public string StateID => _stateID;

    protected override void Enter(Animator animator, AnimatorStateInfo state)
    {
        base.Enter(animator, state);
        Begin(animator);
    }

    protected override void OnMachineEntered(Animator animator, int pathHash) => Begin(animator);

    protected override void Update(Animator animator, AnimatorStateInfo state)
    {
        base.Update(animator, state);
        if (_disabled)
        {
            return;
        }
        _animator = animator;
        StartLoop();
        var loopsToOffset = m_LoopReachedThisUpdate ? m_LoopCount - 1 : state.IsLooping ? m_LoopCount : 0;
        ZARQAudioManager.TriggerTimedSFXs(m_TimedSFXs, state.NormalizedTime * state.Length, m_CurrentCharacter, loopsToOffset * state.Length, m_Volume);
    }

    protected override void Exit(Animator animator, AnimatorStateInfo state)
    {
        base.Exit(animator, state);
        End();
    }

    protected override void OnMachineExited(Animator animator, int pathHash) => End();

    protected override void OnDestroyed() => End();

    protected override void OnLoopReached(Animator animator)
    {
        ZARQAudioManager.ResetTimedTriggers(m_TimedSFXs, true);
        if (m_PlayRandomSFXEveryLoop && !_disabled)
        {
            PlayRandomSFX(animator);
        }
    }

    private void Begin(Animator animator)
    {
        if (_disabled)
        {
            return;
        }
        _animator = animator;
        StartLoop();
        PlayRandomSFX(animator);
        m_CurrentCharacter = animator.GetComponentInParent<Character>(includeInactive: true)?.CharacterName ?? CharacterName.NONE;
        ZARQAudioManager.ResetTimedTriggers(m_TimedSFXs);
    }

    private void End()
    {
        if (!_disabled)
        {
            StopLoop();
            _animator = null;
        }
    }

    private void PlayRandomSFX(Animator animator)
    {
        if (m_RandomSFX.Count == 0 || AudioManager.Existing is not { } audio)
        {
            return;
        }
        var sound = m_RandomSFX.GetRandom();
        if (m_PlayRandomSfxAsUi)
        {
            audio.PlayUISFX(sound);
        }
        else if (m_PlayRandomSFXAs3D)
        {
            var settings = new ZARQAudioManager.AudioSourceData(maxDistance: m_3DRange);
            ZARQAudioManager.Instance.Play3DSFXAtPosition(animator, ZARQAudioManager.eSfxType.SFX, animator.Transform.Position, sound, settings, m_RandomSFXDelay);
        }
        else
        {
            using var here = audio.PlaceEffects(animator.Transform.Position);
            audio.PlaySFX(sound, false, m_RandomSFXDelay, m_Volume);
        }
    }

    private string Tag => string.Format(_sfxTag, _animator.SceneObject.Name);

    private void StartLoop()
    {
        if (!_loopSfx || _loop.Length == 0 || !Alive(_animator))
        {
            return;
        }
        if (_is3D)
        {
            ZARQAudioManager.Instance.TryPlay3DLoopingSFXUnderTransform(_animator, ZARQAudioManager.eSfxType.SFX, _animator.Transform, _start, _loop, _end, Tag);
        }
        else if (AudioManager.Existing is { } audio && !audio.IsLoopingSFXPlaying(Tag))
        {
            audio.PlayLoopingSFX(Tag, _start, _loop, _end, 1, false);
        }
    }

    private void StopLoop()
    {
        if (!_loopSfx || _loop.Length == 0 || !Alive(_animator))
        {
            return;
        }
        if (_is3D)
        {
            ZARQAudioManager.Existing?.StopLooping3DSFX(Tag, _animator);
        }
        else if (AudioManager.Existing is { } audio && audio.IsLoopingSFXPlaying(Tag))
        {
            audio.RemoveLoopingSFX(Tag);
        }
    }
}
