using System;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using ZARQ.Utilities;

namespace ZARQ.Minigames.QELT;

/// <summary>Dorvo drives through the picture now and then, each time from the other side. He goes along with the ride.</summary>
public sealed class DorvoCameo : SceneComponent, IDisposable
{
    private const string FromLeftSound = "ZARQ_QELT_DorvoDriveBy";
    private const string FromRightSound = "ZARQ_QELT_DorvoDriveByALT";

    /// <summary>Dorvo's line when he is touched.</summary>
    private const string Answer = "PICK_A_PUP_DORVO_SELECTED_RANDOM";

    [Authored, Needed]
    private QELTDifficultyData m_DifficultyData;

    /// <summary>Just outside the picture.</summary>
    [Authored, Needed]
    private Transform m_LeftPosition;

    [Authored, Needed]
    private Transform m_RightPosition;

    [Authored, Needed]
    private Transform m_Dorvo;

    private readonly ManualUpdateTimer m_CameoFrequencyTimer = new(0) { IsHandlingPauseManager = true };
    private Tween m_DorvoMovementTweener;
    private bool m_FromLeftCameo = true;

    public void StartCameo()
    {
        m_CameoFrequencyTimer.OnDone = TriggerCameo;
        m_CameoFrequencyTimer.Start(m_DifficultyData.m_DorvoCameoFrequency);
    }

    public void UpdateCameo(float deltaTime) => m_CameoFrequencyTimer.UpdateTimer(deltaTime);

    public void StopCameo()
    {
        VOController.CancelVO(Answer);
        m_CameoFrequencyTimer.Stop();
        m_DorvoMovementTweener?.Kill();
        IfAlive(m_Dorvo)?.SceneObject.SetActive(false);
    }

    public void Dispose()
    {
        StopCameo();
        m_CameoFrequencyTimer.OnDone = null;
    }

    private void TriggerCameo()
    {
        var (start, end) = m_FromLeftCameo ? (m_LeftPosition, m_RightPosition) : (m_RightPosition, m_LeftPosition);
        var speed = m_FromLeftCameo ? m_DifficultyData.m_DorvoCameoSpeed.Min : m_DifficultyData.m_DorvoCameoSpeed.Max;
        m_Dorvo.SetPose(start.Position, Quaternion.Look(end.Position - start.Position, Vector3.Up));
        m_Dorvo.SceneObject.SetActive(true);
        AudioManager.Existing?.PlaySFX(m_FromLeftCameo ? FromLeftSound : FromRightSound);
        m_DorvoMovementTweener?.Kill();
        m_DorvoMovementTweener = m_Dorvo.TweenLocalPosition(end.LocalPosition, Vector3.Distance(start.Position, end.Position) / speed).WithEase(Ease.Linear).OnCompleted(OnCameoDone);
        m_FromLeftCameo = !m_FromLeftCameo;
    }

    private void OnCameoDone()
    {
        m_Dorvo.SceneObject.SetActive(false);
        m_CameoFrequencyTimer.Restart();
    }
}
