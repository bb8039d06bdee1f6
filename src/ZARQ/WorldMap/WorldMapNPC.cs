using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using Roded.UI.Components;
using Roded.Utilities;
using ZARQ.WorldObjects;
using ZARQ.NPC;
using ZARQ.Services;

namespace ZARQ.WorldMap;

/// <summary>A resident beside a landmark who waves when there is a mission.</summary>
public class WorldMapNPC : SceneComponent
{
    private const float SCALE_DURATION = 1;
    private const string ShowSound = "ZARQ_UI_MapLocationShow";

    public static readonly Vector3 MISSION_AVAILABLE_SCALE = new(1.15f, 1.15f, 1);

    [Authored]
    private eNPCType m_NPCType;

    /// <summary>A touch on the resident is one on the landmark.</summary>
    [Authored]
    private UIButton _button;

    [Authored, Needed]
    private Transform m_ShowAnchor;

    [Authored, Needed]
    private Transform m_ScaleAnchor;

    [Authored, Needed]
    private TimelinePlayer m_ShakeTimeline;

    [Authored]
    private float m_ShakeDelay = 0.75f;

    [Authored]
    private float m_ShakeLoopMinDelay = 1;

    [Authored]
    private float m_ShakeLoopMaxDelay = 2;

    [Authored]
    private List<ParticleEmitter> m_SoundWaveParticles = [];

    [Authored]
    private AnimationController m_CharacterAnimationController;

    private readonly Timer m_ShakeTimer = new();
    private bool m_HasMission;
    private Tween m_ShowTweener;
    private Tween m_ScaleTweener;

    public eNPCType NPCType => m_NPCType;

    public bool HasMission => m_HasMission;

    [AliveOrNull]
    public UIButton Button => IfAlive(_button);

    public void Initialize()
    {
        m_ShakeTimer.IsHandlingPauseManager = false;
        m_ShakeTimer.OnDone = Shake;
        HideNPC();
    }

    public void Dispose()
    {
        m_ShakeTimeline.Stopped -= OnShakeTimelineDone;
        m_ShowTweener?.Kill();
        m_ScaleTweener?.Kill();
        m_ShakeTimer.Stop();
        m_ShakeTimer.OnDone = null;
    }

    /// <summary>Changes nothing for a resident without a mission.</summary>
    public void SetEnabled(bool isEnabled)
    {
        if (isEnabled)
        {
            TrySetupAsMissionReady(false);
            return;
        }
        m_ShakeTimeline.Stopped -= OnShakeTimelineDone;
        m_ShakeTimeline.Stop();
        Rewind();
        m_ShakeTimer.Stop();
    }

    public void HideNPC()
    {
        m_ShowAnchor.SceneObject.SetActive(false);
        m_ShowAnchor.LocalScale = Vector3.Zero;
        IfAlive(m_CharacterAnimationController)?.SceneObject.SetActive(false);
    }

    public void ShowNPC()
    {
        m_ShowAnchor.SceneObject.SetActive(true);
        m_ShowTweener?.Kill();
        m_ShowTweener = m_ShowAnchor.TweenScale(1, SCALE_DURATION).WithEase(Ease.OutBack).InRealTime();
        if (Alive(m_CharacterAnimationController))
        {
            m_CharacterAnimationController.SceneObject.SetActive(true);
            m_CharacterAnimationController.Initialize(null);
        }
    }

    public void ForceShowAsMissionActive() => TrySetupAsMissionReady(true);

    /// <param name="force">Shows a mission even if the mission service knows none.</param>
    public void TrySetupAsMissionReady(bool force)
    {
        m_HasMission = force || (Locator.Get<NPCMissionService>() is { } missions && (missions.CurrentMissionGiver == m_NPCType || missions.CallerMissionData?.MissionGiver == m_NPCType));
        if (!m_HasMission)
        {
            return;
        }
        ShowNPC();
        m_ScaleTweener?.Kill();
        m_ScaleTweener = m_ScaleAnchor.TweenScale(MISSION_AVAILABLE_SCALE, SCALE_DURATION).WithEase(Ease.InOutQuint).InRealTime();
        if (m_ShakeDelay != 0)
        {
            m_ShakeTimer.Start(m_ShakeDelay);
        }
        else
        {
            Shake();
        }
        AudioManager.Instance?.PlayUISFX(ShowSound);
    }

    protected override void OnFrame() => m_ShakeTimer.Update();

    private void Shake()
    {
        Rewind();
        m_ShakeTimeline.Stopped += OnShakeTimelineDone;
        m_ShakeTimeline.Play();
        m_SoundWaveParticles.ForEach(static waves => waves.Play());
    }

    private void OnShakeTimelineDone(TimelinePlayer timeline)
    {
        m_ShakeTimeline.Stopped -= OnShakeTimelineDone;
        m_ShakeTimer.Start(SharedRandom.Range(m_ShakeLoopMinDelay, m_ShakeLoopMaxDelay));
    }

    private void Rewind()
    {
        m_ShakeTimeline.Time = 0;
        m_ShakeTimeline.Evaluate();
    }
}
