using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Animation;
using Roded.Audio;
using Roded.Cameras;
using ZARQ.EditorTools;
using ZARQ.Utilities;
using With = Roded.Animation.AnimationParameters;

namespace ZARQ.WorldObjects;

/// <summary>
/// Plays a clip by its name, with a spoken line and a sound if they are set, and triggers other behaviours when all of them
/// are over.
/// </summary>
public sealed class PlayXMLAnimationBehaviour : SelfTriggeringBehavior, ISpeaker
{
    private readonly ManualUpdateTimer m_TimeoutTimer = new(0);
    private readonly ManualUpdateTimer m_VOTimer = new(0);
    private readonly ManualUpdateTimer m_SFXTimer = new(0);

    /// <summary>The animated object is visible only while the clip plays.</summary>
    [Authored]
    private bool m_AutoShowAndHideAnimatorObject = true;

    /// <summary>In front of the interface instead of in the world.</summary>
    [Authored]
    private bool m_PlayAsOverlay = true;

    /// <summary>How far before the interface's camera.</summary>
    [Authored]
    private float m_OverlayOffset = 995;

    [Authored]
    private RodedAnimator m_RodedAnimator;

    [Authored]
    private string m_AnimationName = "Play";

    [Authored]
    private float m_AnimationSpeed = 1;

    /// <summary>An <see cref="eVoiceOverData"/>; empty for none.</summary>
    [Authored]
    private string m_VOToPlay = "";

    [Authored]
    private string m_SFXToPlay = "";

    [Authored]
    private float m_SFXDelay;

    /// <summary>In seconds.</summary>
    [Authored]
    private float m_TimeoutDuration = 10;

    [Authored]
    private WorldObjectBehavior m_TriggerOnTimeout;

    [Authored]
    private WorldObjectBehavior m_TriggerOnAllMediaComplete;

    private bool m_IsAnimationDone;
    private bool m_IsVODone;
    private bool m_IsSFXDone;

    public PlayXMLAnimationBehaviour()
    {
        m_TriggerOnActivate = true;
        Run(m_VOTimer, OnVOTimerComplete);
        Run(m_SFXTimer, OnSFXTimerComplete);
        Run(m_TimeoutTimer, OnTimeout);
    }

    /// <summary>Looks that come later bring their own.</summary>
    [AliveOrNull]
    public RodedAnimator RodedAnimator
    {
        get => IfAlive(m_RodedAnimator);
        set => m_RodedAnimator = value;
    }

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        Show(false);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        RodedAnimator?.Stop();
        Show(false);
        ZARQAudioManager.Existing?.StopSFX(m_SFXToPlay);
        VOController.CancelVO(m_VOToPlay);
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (RodedAnimator is not { } animator)
        {
            return;
        }
        Show(true);
        if (m_PlayAsOverlay && CameraManager.Existing?.GUICamera is { } camera)
        {
            animator.Transform.SetPose(camera.Transform.Position + new Vector3(0, 0, m_OverlayOffset), camera.Transform.Rotation);
        }
        (m_IsAnimationDone, m_IsVODone, m_IsSFXDone) = (false, string.IsNullOrEmpty(m_VOToPlay), string.IsNullOrEmpty(m_SFXToPlay));
        animator.Play(m_AnimationName, new Dictionary<With, object>
        {
            [With.ClipEndedCallback] = (Action<string>)OnAnimationComplete,
            [With.Speed] = m_AnimationSpeed,
        });
        if (!m_IsVODone)
        {
            VOController.PlayVoiceOver(m_VOToPlay);
            m_VOTimer.Start(VOController.GetClipLength(m_VOToPlay));
        }
        if (!m_IsSFXDone)
        {
            AudioManager.Instance?.PlaySFX(m_SFXToPlay, localized: false, m_SFXDelay, 1);
            m_SFXTimer.Start((ZARQAudioManager.Instance?.GetSFXClip(m_SFXToPlay)?.Length ?? 0) + m_SFXDelay);
        }
        m_TimeoutTimer.Start(m_TimeoutDuration);
    }

    private void Show(bool isShown)
    {
        if (m_AutoShowAndHideAnimatorObject && RodedAnimator is { } animator)
        {
            animator.SceneObject.SetActive(isShown);
        }
    }

    private void OnAnimationComplete(string clipName) => Complete(ref m_IsAnimationDone);

    private void OnVOTimerComplete() => Complete(ref m_IsVODone);

    private void OnSFXTimerComplete() => Complete(ref m_IsSFXDone);

    private void Complete(ref bool isDone)
    {
        if (isDone)
        {
            return;
        }
        isDone = true;
        if (m_IsAnimationDone && m_IsVODone && m_IsSFXDone && Alive(m_TriggerOnAllMediaComplete))
        {
            m_TriggerOnAllMediaComplete.TriggerBehavior();
        }
    }

    private void OnTimeout()
    {
        if (Alive(m_TriggerOnTimeout))
        {
            m_TriggerOnTimeout.TriggerBehavior();
        }
    }
}
