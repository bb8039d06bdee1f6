using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.QELT;

/// <summary>The cow looks out of a window, can't help mooing, ducks, and looks out of another one.</summary>
public sealed class CowMovingBehaviour : WorldObjectBehavior
{
    public const string WARNING_MOO_ANIM = "WarningMoo";
    public const string DISAPPEAR_ANIM = "WindowDisappear";
    public const string APPEAR_ANIM = "WindowAppear";
    public const float REAPPEAR_DELAY_DURATION = 1;

    private const string RestAnim = "Munches";

    private static readonly string[] COW_MOOS = ["ZARQ_Rodeo_Mooo_1", "ZARQ_Rodeo_Mooo_2", "ZARQ_Rodeo_Mooo_3"];

    [Authored, Needed]
    private QELTDifficultyData m_QELTDifficultyData;

    [Authored, Needed]
    private AnimationController m_AnimationController;

    private readonly List<Transform> m_PossiblePositions = [];
    private readonly List<Transform> m_PositionPool = [];
    private readonly ManualUpdateTimer m_CowMovementTimer = new(0) { IsHandlingPauseManager = true };
    private readonly ManualUpdateTimer m_CowAppearDelayTimer = new(REAPPEAR_DELAY_DURATION) { IsHandlingPauseManager = true };
    private Transform m_CurrentPosition;

    public CowMovingBehaviour()
    {
        Run(m_CowMovementTimer, TriggerWarningMoo);
        Run(m_CowAppearDelayTimer, TriggerReappear);
    }

    // A cow needs at least two windows to move between.
    private bool DoesMove => m_PossiblePositions.Count > 1 && m_QELTDifficultyData.GetDifficulty().DoCowsMove;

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
        m_AnimationController.OnAnimationEntered += OnAnimationEntered;
        m_AnimationController.OnAnimationExited += OnAnimationExited;
        m_AnimationController.OnAnimationProgressionReached += OnAnimationProgressionReached;
        AtEnd(StopListening);
        StartMovementTimer();
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        m_IsBehaviourActive = false;
        if (DoesMove)
        {
            // Found in the middle of a way.
            m_AnimationController.PlayState(RestAnim);
        }
    }

    private void StopListening()
    {
        if (Alive(m_AnimationController))
        {
            m_AnimationController.OnAnimationEntered -= OnAnimationEntered;
            m_AnimationController.OnAnimationExited -= OnAnimationExited;
            m_AnimationController.OnAnimationProgressionReached -= OnAnimationProgressionReached;
        }
    }

    private void StartMovementTimer()
    {
        if (DoesMove)
        {
            m_CowMovementTimer.Start(m_QELTDifficultyData.GetDifficulty().m_CowInBuildingMovementFrequency.GetRandomValue());
        }
    }

    private void TriggerWarningMoo()
    {
        if (QELTGameplayContext.PlaceInPicture(Transform) is > 0 and < 1)
        {
            AudioManager.Existing?.PlaySFX(COW_MOOS.GetRandomValue(null));
        }
        m_AnimationController.SetTrigger(WARNING_MOO_ANIM);
    }

    private void TriggerReappear() => m_AnimationController.SetTrigger(APPEAR_ANIM);

    private void OnAnimationEntered(string stateID)
    {
        if (stateID == APPEAR_ANIM)
        {
            CurrentWorldObject?.Transform.Position = GetNextPosition();
            CurrentWorldObject?.WorldObjectTouchReceiver?.SetIsHandlingTouch(true);
        }
    }

    private void OnAnimationExited(string stateID)
    {
        switch (stateID)
        {
            case WARNING_MOO_ANIM:
                m_AnimationController.SetTrigger(DISAPPEAR_ANIM);
                break;
            case APPEAR_ANIM:
                StartMovementTimer();
                break;
        }
    }

    // A hidden cow can't be touched.
    private void OnAnimationProgressionReached(string stateID, string callbackID, float time)
    {
        if (stateID == DISAPPEAR_ANIM)
        {
            CurrentWorldObject?.WorldObjectTouchReceiver?.SetIsHandlingTouch(false);
            m_CowAppearDelayTimer.Start();
        }
    }

    // The cow visits each window once before it comes back to one.
    private Vector3 GetNextPosition()
    {
        if (m_PositionPool.Count == 0)
        {
            m_PositionPool.AddRange(m_PossiblePositions.FindAll(window => window != m_CurrentPosition));
        }
        m_CurrentPosition = m_PositionPool.GetRandomValue(m_CurrentPosition);
        m_PositionPool.Remove(m_CurrentPosition);
        return m_CurrentPosition.Position;
    }
}
