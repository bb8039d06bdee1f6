using System.Globalization;
using Engine.Objects;
using Roded.Extensions;
using Roded.Types;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>Notes the player's points on a meter for rewards and telemetry. It can wait until a part of them is reached.</summary>
public class ActivityScoreBehaviour : SelfTriggeringBehavior
{
    public const string STARS_RESULT_KEY = "ActivityStarsResult";

    private const string PercentScoreKey = "percent_score";

    [Authored]
    protected eScoreType m_ScoreType = eScoreType.HIGH_SCORE;

    /// <summary>Being triggered writes or clears the results.</summary>
    [Authored]
    protected bool m_ChangeScore = true;

    /// <summary>Where the results go; its own object when there is none.</summary>
    [Authored]
    protected WorldObject m_WorldObjectToSaveTo;

    /// <summary>Clears instead of writing.</summary>
    [Authored]
    protected bool m_UnsetScore;

    [Authored]
    protected bool m_TriggerBehaviourOnScorePercentReached;

    /// <summary>From 0 to 1.</summary>
    [Authored]
    protected float m_ScorePercent = 1;

    [Authored]
    protected bool _checkScoreOnTrigger;

    /// <summary>The range of the score; the lower end belongs to it, the upper one doesn't.</summary>
    [Authored]
    protected MinMaxFloat _scoreToCheck;

    [Authored]
    protected WorldObjectBehavior m_BehaviourToTrigger;

    /// <summary>Keeps the score under a command, so that the counter can be filled again.</summary>
    [Authored]
    protected bool _setUICommandData;

    [Authored]
    protected eUICommand _uiCommandToSet;

    public enum eScoreType
    {
        NONE = 0,
        HIGH_SCORE = 1,
        COUNTER = 2,
        TREAT_COUNTER = 3,
    }

    private bool m_BehaviourTriggered;
    private int m_Kept = -1;

    public override void ActivateBehavior()
    {
        m_BehaviourTriggered = false;
        m_Kept = -1;
        base.ActivateBehavior();
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        KeepPoints();
        if (m_TriggerBehaviourOnScorePercentReached && !m_BehaviourTriggered && TryGetCounter(out _, out var share) && share >= m_ScorePercent)
        {
            m_BehaviourTriggered = true;
            IfAlive(m_BehaviourToTrigger)?.TriggerBehavior();
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        var target = Alive(m_WorldObjectToSaveTo) ? m_WorldObjectToSaveTo : CurrentWorldObject;
        var data = IfAlive(target)?.WorldObjectData;
        if (m_ChangeScore && Alive(data))
        {
            foreach (var (key, value) in GetResults())
            {
                if (m_UnsetScore)
                {
                    data.RemoveCustomData(key);
                }
                else
                {
                    data.SetCustomData(key, value);
                }
            }
        }
        KeepPoints();
        if (_checkScoreOnTrigger && TryGetCounter(out var score, out _) && score >= _scoreToCheck.Min && score < _scoreToCheck.Max)
        {
            IfAlive(m_BehaviourToTrigger)?.TriggerBehavior();
        }
    }

    // A counter that another screen has put away is empty, and is to be filled with the points from before.
    private void KeepPoints()
    {
        if (!_setUICommandData || m_ScoreType != eScoreType.COUNTER || Locator.Get<UIService>()?.GetUIHandler<MinigameUIHandler>() is not { IsShowing: true, Score: var points } || points == m_Kept)
        {
            return;
        }
        var target = Alive(m_WorldObjectToSaveTo) ? m_WorldObjectToSaveTo : CurrentWorldObject;
        IfAlive(IfAlive(target)?.WorldObjectData)?.SetCustomData(_uiCommandToSet.ToString().EnumToAssetName(), points.ToString());
        m_Kept = points;
    }

    // A meter that isn't there counts as full for the reward, and as empty for the reports.
    private (string Key, string Value)[] GetResults()
    {
        switch (m_ScoreType)
        {
            case eScoreType.HIGH_SCORE:
                var meter = Locator.Get<UIService>()?.GetLoadedUIHandler<HighscoreCounterUIHandler>(eUIHandlerType.HIGHSCORE);
                return
                [
                    (WorldObjectData.ACTIVITY_SCORE_RESULT_KEY, (Alive(meter) ? meter.CurrentScoreRatio : 1).ToString(CultureInfo.CurrentCulture)),
                    (STARS_RESULT_KEY, (Alive(meter) ? meter.StarsReached : 0).ToString()),
                ];
            case eScoreType.COUNTER or eScoreType.TREAT_COUNTER:
                return [(PercentScoreKey, (TryGetCounter(out _, out var share) ? (int)(share * 100) : 0).ToString())];
            default:
                return [];
        }
    }

    // Whether there is a counter, how many points it shows and how full it is.
    private bool TryGetCounter(out int score, out float share)
    {
        (score, share) = (0, 0);
        // Games end at their third star.
        if (m_ScoreType == eScoreType.HIGH_SCORE && Locator.Get<UIService>()?.GetLoadedUIHandler<HighscoreCounterUIHandler>(eUIHandlerType.HIGHSCORE) is { } stars)
        {
            (score, share) = (stars.CurrentScore, stars.CurrentScoreRatio);
            return true;
        }
        if (m_ScoreType == eScoreType.TREAT_COUNTER && Locator.Get<UIService>()?.GetLoadedUIHandler<MinigameTreatCounterUIHandler>(eUIHandlerType.MINIGAME_TREAT_COUNTER) is { } treats)
        {
            (score, share) = (treats.CurrentScore, treats.ScoreFillPercentage);
            return true;
        }
        if (m_ScoreType == eScoreType.COUNTER && Locator.Get<UIService>()?.GetUIHandler<MinigameUIHandler>() is { } dots)
        {
            (score, share) = (dots.Score, dots.ScoreFillPercentage);
            return true;
        }
        return false;
    }
}
