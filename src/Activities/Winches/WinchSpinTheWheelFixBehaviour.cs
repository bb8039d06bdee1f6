/*
 * Shows hook, line and continuity cylinder while the wheel is in use, and redraws the line with
 * each change of the wheel's ratio. Activation switches the visuals on, and cancelling switches
 * them off and reports the activity as ended but not completed. When the timeline completes,
 * m_KeepLineOnComplete decides whether the line stays. A pup with an entry in the custom list gets
 * its own visual in place of the hook's renderer; one shared tween grows and shrinks it.
 */
using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Pulls a thing up on a hook while the player turns the wheel.</summary>
[EndsActivity]
public class WinchSpinTheWheelFixBehaviour : SpinTheWheelBehaviour
{
    /// <summary>What hangs there instead of the hook when a certain pup is at work.</summary>
    [Serializable]
    public class CustomHookVisual
    {
        public CharacterName m_CharacterName;
        public Transform m_VisualTransform;
        public Vector3 m_InitialScale;
        public Vector3 m_FinalScale = Vector3.One;
    }

    // Seconds.
    private const float CUSTOM_HOOK_VISUAL_SHOW_TIME = 1;
    private const float CUSTOM_HOOK_VISUAL_HIDE_TIME = 0.25f;

    /// <summary>Hook and line still hang there in the next state.</summary>
    [Authored]
    protected bool m_KeepLineOnComplete = true;

    [Authored]
    protected SceneObject m_Hook;

    [Authored]
    protected Renderer m_HookRenderer;

    /// <summary>Carries the line on into the thing.</summary>
    [Authored]
    protected SceneObject m_LineContinuityCylinder;

    [Authored]
    protected LineRenderer m_HookLineRenderer;

    [Authored]
    protected Transform m_HookLineStart;

    [Authored]
    protected Transform m_HookLineEnd;

    [Authored]
    protected List<CustomHookVisual> m_CustomHookVisuals = [];

    /// <summary>
    /// Chosen by ShowCustomHook and kept until the shrinking has finished, so that HideCustomHook
    /// knows what to shrink. Null when no entry fits the pup.
    /// </summary>
    private CustomHookVisual m_CurrentCustomHookVisual;
    private Tween m_CustomHookVisualTweener;

    [AliveOrNull]
    public SceneObject Hook => m_Hook;

    [AliveOrNull]
    public SceneObject LineContinuityCylinder => m_LineContinuityCylinder;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        SetWinchVisualsActive(false);
    }

    public override void Dispose()
    {
        base.Dispose();
        // A tween left running would go on scaling the visual after this behaviour has ended.
        m_CustomHookVisualTweener?.Kill();
    }

    public override void OnCancel()
    {
        base.OnCancel();
        SetWinchVisualsActive(false);
        var data = CurrentWorldObject?.WorldObjectData;
        // The flag is cleared before the event goes out, so listeners that read the data find the
        // activity not completed.
        IfAlive(data)?.CompletedActivity = false;
        SandboxActivityGameEvent.SendEvent(data, SandboxActivityGameEvent.eSandboxActivityStatus.ENDED, SandboxActivityGameEvent.eCompleteDetail.BACK_BUTTON, false, false, 0);
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        SetWinchVisualsActive(true);
        UpdateLine();
    }

    public void SetWinchVisualsActive(bool active)
    {
        SetHookVisualActive(active);
        IfAlive(m_LineContinuityCylinder)?.SetActive(active);
        IfAlive(m_HookLineRenderer)?.SceneObject.SetActive(active);
    }

    public void SetHookVisualActive(bool active)
    {
        IfAlive(m_Hook)?.SetActive(active);
        // Must come before ShowCustomHook, which turns this renderer off again when the pup has
        // its own visual. The other way round, both would show.
        IfAlive(m_HookRenderer)?.ComponentEnabled = active;
        if (active)
        {
            ShowCustomHook();
        }
        else
        {
            HideCustomHook();
        }
    }

    /// <summary>The pull begins. For timelines to call.</summary>
    public void OnPullStarted()
    {
        if (ZARQAudioManager.Existing is not { } audio)
        {
            return;
        }
        audio.Play3DSFXAtPosition(SceneObject, ZARQAudioManager.eSfxType.SFX, Transform.Position, "ZARQ_Spec_WinchSpool_END");
        // Both loops share one name, so the old one has to stop before the new one starts;
        // stopping afterwards would hit the new loop.
        audio.StopLooping3DSFX(AUDIO_LOOP_NAME, SceneObject);
        audio.Play3DLoopingSFXAtPosition(SceneObject, ZARQAudioManager.eSfxType.SFX, Transform.Position, "ZARQ_Spec_WinchUse_START", "ZARQ_Spec_WinchUse_LOOP", "ZARQ_Spec_WinchUse_END", AUDIO_LOOP_NAME);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        m_CustomHookVisuals.ForEach(static custom => IfAlive(custom.m_VisualTransform)?.SceneObject.SetActive(false));
    }

    protected override void OnWheelRatioUpdate(float ratio)
    {
        base.OnWheelRatioUpdate(ratio);
        // After the base has handled the ratio, so that the line is drawn between the positions
        // its ends have by then.
        UpdateLine();
    }

    protected override void OnTimelineCompleted()
    {
        base.OnTimelineCompleted();
        if (m_KeepLineOnComplete)
        {
            // Only the custom visual goes: it shrinks away while the ordinary hook's renderer
            // comes back, and line and cylinder stay as they are.
            HideCustomHook();
        }
        else
        {
            SetWinchVisualsActive(false);
        }
    }

    private void UpdateLine()
    {
        if (Alive(m_HookLineRenderer) && Alive(m_HookLineStart) && Alive(m_HookLineEnd))
        {
            // A straight line of two points, copied at this moment. It doesn't follow its ends by
            // itself, so it needs this call whenever they move.
            m_HookLineRenderer.Points = [m_HookLineStart.Position, m_HookLineEnd.Position];
        }
    }

    private void ShowCustomHook()
    {
        var pup = Pup?.CharacterName;
        m_CurrentCustomHookVisual = m_CustomHookVisuals.Find(custom => custom.m_CharacterName == pup);
        // Without a matching entry or a living transform the ordinary hook stays visible, as the
        // caller has just switched it on.
        if (IfAlive(m_CurrentCustomHookVisual?.m_VisualTransform) is not { } visual)
        {
            return;
        }
        // Also stops a shrink still under way, whose completion would otherwise switch off the
        // visual that is being shown again.
        m_CustomHookVisualTweener?.Kill();
        visual.SceneObject.SetActive(true);
        visual.LocalScale = m_CurrentCustomHookVisual.m_InitialScale;
        m_CustomHookVisualTweener = visual.TweenScale(m_CurrentCustomHookVisual.m_FinalScale, CUSTOM_HOOK_VISUAL_SHOW_TIME).WithEase(Ease.OutBounce);
        IfAlive(m_HookRenderer)?.ComponentEnabled = false;
    }

    private void HideCustomHook()
    {
        // Nothing to do when no custom visual is in use, as on the first call from Initialize; the
        // hook's renderer is then left alone.
        if (IfAlive(m_CurrentCustomHookVisual?.m_VisualTransform) is not { } visual)
        {
            return;
        }
        m_CustomHookVisualTweener?.Kill();
        // The object stays active for the 0.25 seconds of shrinking and is switched off only in
        // the completion, or it would vanish at once.
        m_CustomHookVisualTweener = visual.TweenScale(m_CurrentCustomHookVisual.m_InitialScale, CUSTOM_HOOK_VISUAL_HIDE_TIME).WithEase(Ease.InQuad).OnCompleted(() =>
        {
            (m_CustomHookVisualTweener, m_CurrentCustomHookVisual) = (null, null);
            visual.SceneObject.SetActive(false);
        });
        IfAlive(m_HookRenderer)?.ComponentEnabled = true;
    }
}
