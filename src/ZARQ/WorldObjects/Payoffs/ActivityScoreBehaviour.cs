using Engine.Objects;
using Roded.Types;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>Writes what the player reached on a meter where rewards and reports read it, and can wait for a share of it.</summary>
public class ActivityScoreBehaviour : WorldObjectBehavior
{
    public const string STARS_RESULT_KEY = "ActivityStarsResult";

    [Authored]
    protected bool m_TriggerOnActivate;

    [Authored]
    protected bool m_TriggerOnDeactivate;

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

    /// <summary>With its lower end, without its upper.</summary>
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
}
