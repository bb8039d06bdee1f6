using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.QELT;

/// <summary>The cow looks out of a window, moos, ducks, and looks out of another one.</summary>
public sealed class CowMovingBehaviour : WorldObjectBehavior
{
    public const float REAPPEAR_DELAY_DURATION = 1;

    // Seconds for a way in or out.
    private const float DuckSeconds = 0.3f;

    private static readonly string[] COW_MOOS = ["ZARQ_Rodeo_Mooo_1", "ZARQ_Rodeo_Mooo_2", "ZARQ_Rodeo_Mooo_3"];

    [Authored, Needed]
    private QELTDifficultyData m_QELTDifficultyData;

    /// <summary>What is seen of her, which shrinks into the house.</summary>
    [Authored, Needed]
    private Transform m_Looks;

    private readonly List<Transform> m_PossiblePositions = [];
    private readonly List<Transform> m_PositionPool = [];
    private readonly ManualUpdateTimer m_CowMovementTimer = new(0) { IsHandlingPauseManager = true };
    private readonly ManualUpdateTimer m_CowAppearDelayTimer = new(REAPPEAR_DELAY_DURATION) { IsHandlingPauseManager = true };
    private Transform m_CurrentPosition;
    private Tween _ducking;

    public void SetPositions(Transform current, List<Transform> possible)
    {
        m_CurrentPosition = current;
        m_PossiblePositions.AddRange(possible);
        m_PositionPool.Clear();
        if (m_IsBehaviourActive)
        {
            StartMovementTimer();
        }
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_IsBehaviourActive = true;
        m_CowMovementTimer.OnDone = Disappear;
        m_CowAppearDelayTimer.OnDone = Reappear;
        StartMovementTimer();
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        m_CowMovementTimer.UpdateTimer(deltaTime);
        m_CowAppearDelayTimer.UpdateTimer(deltaTime);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        m_IsBehaviourActive = false;
        m_CowMovementTimer.Stop();
        m_CowAppearDelayTimer.Stop();
        _ducking?.Kill();
        m_Looks.LocalScale = Vector3.One;
    }

    private void StartMovementTimer()
    {
        // One window alone is nothing to go round in.
        if (m_PossiblePositions.Count > 1 && m_QELTDifficultyData.GetDifficulty() is { DoCowsMove: true } difficulty)
        {
            m_CowMovementTimer.Start(difficulty.m_CowInBuildingMovementFrequency.GetRandomValue());
        }
    }

    private void Disappear()
    {
        if (QELTGameplayContext.PlaceInPicture(Transform) is > 0 and < 1)
        {
            AudioManager.Existing?.PlaySFX(COW_MOOS.GetRandomValue(null));
        }
        CurrentWorldObject?.WorldObjectTouchReceiver?.SetIsHandlingTouch(false);
        _ducking = m_Looks.TweenScale(0.05f, DuckSeconds).WithEase(Ease.InBack);
        m_CowAppearDelayTimer.Start();
    }

    private void Reappear()
    {
        if (m_PositionPool.Count == 0)
        {
            m_PositionPool.AddRange(m_PossiblePositions.FindAll(window => window != m_CurrentPosition));
        }
        m_CurrentPosition = m_PositionPool.GetRandomValue(m_CurrentPosition);
        m_PositionPool.Remove(m_CurrentPosition);
        CurrentWorldObject?.Transform.Position = m_CurrentPosition.Position;
        CurrentWorldObject?.WorldObjectTouchReceiver?.SetIsHandlingTouch(true);
        _ducking = m_Looks.TweenScale(1, DuckSeconds).WithEase(Ease.OutBack);
        StartMovementTimer();
    }
}
