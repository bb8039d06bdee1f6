using System;
using System.Collections.Generic;
using Engine;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using Roded.Flow;
using Roded.UI.Components;
using ZARQ.Flow;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Missions;

/// <summary>The pups ride up the lighthouse, in bath towels. Half-way they are dressed, and their badges shine.</summary>
public sealed class TowerElevatorView : View
{
    private const string ANIM_NAME = "Platform@Rise";
    private const string GLINT_SHEEN_RATIO_KEY = "_ScreenRatio";
    private const float GlintSeconds = 0.5f;
    private const string LiftLoop = "ZARQ_Brief_ElevatorUp_LOOP";

    /// <summary>The platform.</summary>
    [Authored, Needed]
    private AnimationController m_AnimationController;

    [Authored]
    private List<Renderer> m_BadgeRenderers = [];

    [Authored]
    private Material m_GlintMaterial;

    [Authored, Needed]
    private SceneObject m_ClothedPupsContainer;

    [Authored, Needed]
    private SceneObject m_NakedPupsContainer;

    [Authored, Needed]
    private UIButton m_SkipButton;

    [Authored, Needed]
    private Transform m_SkipButtonAnchor;

    [Authored, Needed]
    private TimelinePlayer m_SkipButtonTimeline;

    private readonly ManualUpdateTimer m_GlintSheenTimer = new(GlintSeconds);
    private readonly MissionBriefingBackButtonService m_MissionBriefingBackButtonService = new();
    private string m_MissionName = "";
    private bool m_IsClosing;

    public override void OnViewLoaded(Dictionary<string, object> parameters)
    {
        base.OnViewLoaded(parameters);
        m_MissionName = GetFlowParameterText(parameters, FlowConstants.FlowParameters.HERO_MISSION_NAME);
        m_ClothedPupsContainer.SetActive(false);
        m_SkipButton.ButtonFiredResponse += OnSkipButtonFired;
        m_SkipButtonAnchor.SceneObject.SetActive(false);
        m_SkipButtonAnchor.LocalScale = Vector3.Zero;
        (m_GlintSheenTimer.OnUpdate, m_GlintSheenTimer.OnDone) = (UpdateGlintSheen, OnGlintSheenDone);
        m_MissionBriefingBackButtonService.Initialize(new() { [BackButtonCloseAction.CLOSE_ACTION] = (Action)(() => Close(isSkipped: true)), [BackButtonCloseAction.TARGET_VIEW] = this });
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        Scenes.Active = SceneObject.Scene;
        ViewOpenedGameEvent.SendEvent(Key, null);
        m_AnimationController.Initialize(null);
        m_AnimationController.OnAnimationExited += OnAnimationExited;
        m_AnimationController.OnAnimationProgressionReached += OnProgressionReached;
        m_AnimationController.PlayState(ANIM_NAME);
        AudioManager.Instance?.PlayLoopingSFX(LiftLoop, "ZARQ_Brief_ElevatorUp_START", LiftLoop, "ZARQ_Brief_ElevatorUp_END", 1, fadeIn: false);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        // Who looks into another program sees the whole ride afterwards.
        IfAlive(m_AnimationController.Animator)?.Speed = App.HasFocus ? 1 : 0;
        m_GlintSheenTimer.UpdateTimer(Clock.Delta);
    }

    protected override void OnDestroyed()
    {
        StopListening();
        IfAlive(m_SkipButton)?.ButtonFiredResponse -= OnSkipButtonFired;
        m_GlintSheenTimer.OnUpdate = null;
        m_MissionBriefingBackButtonService.Dispose();
        base.OnDestroyed();
    }

    private void OnProgressionReached(string stateId, string callbackId, float time)
    {
        if (Alive(m_GlintMaterial))
        {
            foreach (var badge in m_BadgeRenderers)
            {
                if (Alive(badge) && !badge.SharedMaterials.Contains(m_GlintMaterial))
                {
                    badge.SharedMaterials.Add(m_GlintMaterial);
                }
            }
            m_GlintSheenTimer.Start(GlintSeconds);
            UpdateGlintSheen();
        }
        m_NakedPupsContainer.SetActive(false);
        m_ClothedPupsContainer.SetActive(true);
    }

    private void UpdateGlintSheen() => m_GlintMaterial.SetFloat(GLINT_SHEEN_RATIO_KEY, m_GlintSheenTimer.Ratio);

    private void OnGlintSheenDone() => m_BadgeRenderers.ForEach(badge => IfAlive(badge)?.SharedMaterials.Remove(m_GlintMaterial));

    private void OnAnimationExited(string stateId)
    {
        if (stateId == ANIM_NAME)
        {
            Close(isSkipped: false);
        }
    }

    private void OnSkipButtonFired()
    {
        if (m_SkipButtonAnchor.SceneObject.ActiveSelf)
        {
            Close(isSkipped: true);
        }
        else
        {
            m_SkipButtonAnchor.SceneObject.SetActive(true);
            m_SkipButtonTimeline.Play();
        }
    }

    private void Close(bool isSkipped)
    {
        if (m_IsClosing)
        {
            return;
        }
        m_IsClosing = true;
        StopListening();
        if (Alive(m_GlintMaterial))
        {
            OnGlintSheenDone();
        }
        ViewClosedGameEvent.SendEvent(Key, new() { ["skip_triggered"] = isSkipped, ["scene_activity_detail"] = m_MissionName });
        FlowManager.Instance.TriggerAction(FlowConstants.FlowActions.CLOSE, new() { [FlowConstants.FlowParameters.MISSION_TOWER_ELEVATOR_SKIP] = isSkipped });
    }

    private void StopListening()
    {
        if (Alive(m_AnimationController))
        {
            m_AnimationController.OnAnimationExited -= OnAnimationExited;
            m_AnimationController.OnAnimationProgressionReached -= OnProgressionReached;
        }
        m_GlintSheenTimer.Stop();
        m_GlintSheenTimer.OnDone = null;
    }
}
