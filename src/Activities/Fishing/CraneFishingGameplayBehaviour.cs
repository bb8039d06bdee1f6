using System;
using System.Collections.Generic;
using System.Globalization;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>Each tap lets the hook down to the things that drift past. What it catches counts, and each star shows a larger pile.</summary>
public class CraneFishingGameplayBehaviour : WorldObjectTouchableBehavior
{
    public enum eStarMilestone
    {
        NONE = -1,
        FIRST_STAR = 0,
        SECOND_STAR = 1,
        THIRD_STAR = 2,
        COMPLETED = 3,
        COUNT = 4,
    }

    /// <summary>The pile that is shown when a star is reached, and the points for that star.</summary>
    [Serializable]
    public class ActivityRewardSettings
    {
        public eStarMilestone StarMilestoneType;
        public int StarReward;
        public SceneObject PileReward;
    }

    private const float TIME_TO_TRIGGER_END = 32.5f;
    private const string CANCEL_STATE = "CraneFishing_CancelState";
    private const string SCORE = "Score";

    [Authored, Needed]
    protected ActivityWinchLineController m_WinchController;

    [Authored, Needed]
    protected EggSpawnerController m_EggSpawnerController;

    [Authored]
    protected List<ActivityRewardSettings> m_ActivityRewards = [];

    /// <summary>Casts without a catch, in a row or not, after which easy ones come.</summary>
    [Authored]
    protected int m_MaxFailAttempts = 4;

    protected int m_CurrentScore;
    protected eStarMilestone m_CurrentMilestone;
    protected bool m_CanUseWinch = true;
    protected int m_FailAttempts;

    // The catapult's like: the pup lends its arm to the crane.
    protected Transform m_SaurinArm;

    // It isn't released here: later states still read its stars and hide it.
    private readonly LentControl<HighscoreCounterUIHandler> m_HighscoreCounterUIHandler = new(eUIHandlerType.HIGHSCORE);

    public int CurrentScore => m_CurrentScore;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        TakeArm();
        ShowMinigameUI();
        (m_CurrentScore, m_CurrentMilestone) = (0, eStarMilestone.FIRST_STAR);
        IfAlive(m_SaurinArm)?.SceneObject.SetActive(false);
        m_EggSpawnerController.EnableGameStarted(TIME_TO_TRIGGER_END);
        ShowPile(null);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        IfAlive(m_SaurinArm)?.SceneObject.SetActive(true);
        m_SaurinArm = null;
        if (Pup is { CharacterID: CharacterID.DinoLirraInVehicle } pup)
        {
            pup.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.RETRACT_PICKUP_TOOL);
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        IfAlive(m_WinchController)?.OnDetachCompleted -= OnWinchIsBack;
    }

    public override void OnTouchTapped()
    {
        if (!m_CanUseWinch)
        {
            return;
        }
        base.OnTouchTapped();
        m_CanUseWinch = false;
        m_WinchController.OnDetachCompleted += OnWinchIsBack;
        m_WinchController.Attach(false);
    }

    protected virtual void ShowMinigameUI()
    {
        if (Locator.Get<UIService>()?.GetUIHandler(eUIHandlerType.CANCEL) is { } cancel)
        {
            cancel.UIButtonFired += OnCancelActivity;
            AtEnd(() => cancel.UIButtonFired -= OnCancelActivity);
        }
        m_HighscoreCounterUIHandler.Load();
    }

    private void TakeArm()
    {
        m_SaurinArm = Pup is { CharacterName: CharacterName.DINO_SAURIN } pup && pup.GetCharacterController<SaurinArmController>() is { } arms
            && arms.IsArmDeployed(SaurinArmController.ArmType.Fishing) ? arms.ArmAnchor?.LoadedAssetVisual?.GetFirstAsset<Transform>() : null;
    }

    private void OnCancelActivity(UIHandler handler)
    {
        m_SaurinArm = null;
        m_Context.SetState(CANCEL_STATE);
    }

    private void OnWinchIsBack()
    {
        m_WinchController.OnDetachCompleted -= OnWinchIsBack;
        m_CanUseWinch = true;
        if (IfAlive(m_WinchController.GetObjectAttached)?.GetComponentInChildren<WorldObject>() is { } caught)
        {
            Count(caught);
        }
        else if (++m_FailAttempts >= m_MaxFailAttempts)
        {
            m_FailAttempts = 0;
            m_EggSpawnerController.EnableCatchUpMechanic();
        }
    }

    private void Count(WorldObject caught)
    {
        if (m_HighscoreCounterUIHandler.Control is null)
        {
            return;
        }
        if (IfAlive(caught.WorldObjectData)?.GetCustomDataValue(SCORE, out var score) is true && int.TryParse(score, NumberStyles.Integer, CultureInfo.InvariantCulture, out var points))
        {
            m_CurrentScore += points;
        }
        var star = (int)m_CurrentMilestone;
        if (m_CurrentMilestone < eStarMilestone.COMPLETED && star < m_ActivityRewards.Count && m_CurrentScore >= m_ActivityRewards[star].StarReward)
        {
            ShowPile(m_ActivityRewards[star].PileReward);
            m_CurrentMilestone++;
        }
        caught.ForceEndCurrentState();
    }

    private void ShowPile(SceneObject pile)
    {
        m_ActivityRewards.ForEach(static reward => IfAlive(reward.PileReward)?.SetActive(false));
        IfAlive(pile)?.SetActive(true);
    }
}
