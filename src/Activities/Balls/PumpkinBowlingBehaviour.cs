using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>
/// Football with a pumpkin, against scarecrows: each one that falls is a point. While the pumpkin is on the lane the pup stands and looks on.
/// </summary>
public class PumpkinBowlingBehaviour : SoccerGameBehavior
{
    /// <summary>Seconds for one run.</summary>
    public const float RESET_CAM_ZONE_TIME = 3;

    private const string Oops = "KESTAN_REACTIONS_OOPS_ENCOURAGEMENT_RANDOM_SEQUENCE";
    private const string Strike = "ZONE_HOLVOFARM_BOWLING_STRIKE";
    private const string Won = "ZONE_HOLVOFARM_BOWLING_VICTORY";

    private readonly ManualUpdateTimer m_ResetBowlingModeTimer = new(RESET_CAM_ZONE_TIME) { IsHandlingPauseManager = true };

    /// <summary>The object of that name is where the lane begins.</summary>
    [Authored]
    protected string m_BowlingModeTriggerName = "BowlingModeTrigger";

    [Authored]
    protected CameraZone m_BowlingModeCameraZone;

    [Authored]
    protected List<ScarecrowIdleBehaviour> m_ScarecrowIdleBehaviours = [];

    /// <summary>Where the pup stands to look on.</summary>
    [Authored, Needed]
    protected Transform m_CharacterAnchor;

    /// <summary>A line for each number of fallen scarecrows.</summary>
    [Authored]
    protected List<string> m_PinDownVOs =
    [
        "ZONE_HOLVOFARM_BOWLING_SCORE_1", "ZONE_HOLVOFARM_BOWLING_SCORE_2", "ZONE_HOLVOFARM_BOWLING_SCORE_3",
        "ZONE_HOLVOFARM_BOWLING_SCORE_4", "ZONE_HOLVOFARM_BOWLING_SCORE_5", "ZONE_HOLVOFARM_BOWLING_SCORE_6",
    ];

    [Authored]
    protected string m_RespawnPinsSFX = "";

    private Character m_Onlooker;
    private bool m_MoveCharacter;
    private int m_PreviousScore;
    private bool m_RespawnTimeSet;

    public PumpkinBowlingBehaviour() => Run(m_ResetBowlingModeTimer, ResetBowlingMode);

    public string BowlingModeTriggerName => m_BowlingModeTriggerName;

    [AliveOrNull]
    private PumpkinBallBehavior Pumpkin => IfAlive(m_SoccerBall) as PumpkinBallBehavior;

    public override void ActivateBehavior()
    {
        foreach (var pin in m_ScarecrowIdleBehaviours.Where(Alive))
        {
            pin.OnPinKnockedDown += OnScarecrowHit;
            AtEnd(() => pin.OnPinKnockedDown -= OnScarecrowHit);
            if (m_IsDoingPayoff)
            {
                pin.RespawnScarecrow();
            }
        }
        if (m_IsDoingPayoff && m_ScarecrowIdleBehaviours.Count > 0)
        {
            SFX.Play(m_RespawnPinsSFX);
        }
        base.ActivateBehavior();
        IfAlive(m_BowlingModeCameraZone)?.SetEnabled(false);
        if (Pumpkin is { PumpkinBowlingBehaviour: null } pumpkin)
        {
            pumpkin.PumpkinBowlingBehaviour = this;
        }
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (m_MoveCharacter && Alive(m_Onlooker) && !m_Onlooker.IsVisible)
        {
            // The pup is put into its place while it can't be seen.
            m_MoveCharacter = false;
            m_Onlooker.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        }
    }

    public override void DeactivateBehavior()
    {
        IfAlive(m_BowlingModeCameraZone)?.SetEnabled(false);
        LetPupGo();
        base.DeactivateBehavior();
    }

    /// <summary>The pumpkin is on the lane.</summary>
    public void SetToBowlingMode()
    {
        IfAlive(m_BowlingModeCameraZone)?.SetEnabled(true);
        (m_PreviousScore, m_RespawnTimeSet) = (m_ScoreCount, false);
        Pumpkin?.BowlingMode = true;
        if (Locator.Get<CharacterService>()?.CurrentCharacter is { } pup)
        {
            (m_Onlooker, m_MoveCharacter) = (pup, true);
            pup.Carried.Take(this, m_CharacterAnchor);
        }
        m_ResetBowlingModeTimer.Start(RESET_CAM_ZONE_TIME);
    }

    /// <summary>The nearest scarecrow that still stands.</summary>
    [AliveOrNull]
    public ScarecrowIdleBehaviour FindStanding(Vector3 place)
        => m_ScarecrowIdleBehaviours.Where(static pin => Alive(pin) && pin.IsStanding).MinBy(pin => Vector3.Distance(pin.Place, place));

    /// <summary>The pumpkin has hit one, and went that way; nowhere if it came from above.</summary>
    public void Topple(RigidBody body, Vector3 way)
    {
        var falls = way.Length > 0 ? way.Normalized : body.Transform.Forward;
        if (IfAlive(m_ScarecrowIdleBehaviours.Find(pin => Alive(pin) && pin.Owns(body))) is { } hit)
        {
            // Where somebody stands he would only lean: he falls to the side.
            hit.Topple(m_ScarecrowIdleBehaviours.Exists(IsBehind) ? Vector3.Cross(Vector3.Up, falls) : falls);
        }

        bool IsBehind(ScarecrowIdleBehaviour other)
        {
            const float Long = 2.5f, Ahead = 0.7f;
            return Alive(other) && other != hit && other.IsStanding && Vector3.Distance(other.Place, hit.Place) < Long
                && Vector3.Dot((other.Place - hit.Place).Normalized, falls) > Ahead;
        }
    }

    private void OnScarecrowHit()
    {
        m_ScoreCount++;
        FillDots();
        if (m_ScoreCount >= m_ScoreToCompleteActivity)
        {
            if (m_ResetBowlingModeTimer.IsStarted)
            {
                m_ResetBowlingModeTimer.Stop();
                ResetBowlingMode();
            }
            Win(percentScore: 100);
            CurrentWorldObject?.ForceEndCurrentState();
            m_SoccerBall.StartHideOnGoal(startRespawnTimer: true);
        }
        else if (!m_RespawnTimeSet)
        {
            // The pumpkin comes back when the run is over.
            m_RespawnTimeSet = true;
            m_SoccerBall.SetRespawnTime(MathF.Max(m_ResetBowlingModeTimer.TimeLeft, RESPAWN_TIME_DEFAULT));
        }
        CurrentWorldObject?.SaveState();
    }

    private void ResetBowlingMode()
    {
        IfAlive(m_BowlingModeCameraZone)?.SetEnabled(false);
        SayScore();
        Pumpkin?.BowlingMode = false;
        // Seen all the time, it still stands where the pumpkin comes back.
        var inTheWay = m_MoveCharacter && m_ScoreCount < m_ScoreToCompleteActivity ? m_Onlooker : null;
        LetPupGo();
        IfAlive(inTheWay)?.TryManualMoveTo(m_CharacterAnchor.Position, isNewTouch: true, isTap: true);
    }

    private void SayScore()
    {
        if (m_PreviousScore == m_ScoreCount)
        {
            VOController.PlayVoiceOver(Oops);
            return;
        }
        if (m_ScoreCount > 0)
        {
            VOController.PlayVoiceOver(m_PinDownVOs[Math.Min(m_ScoreCount, m_PinDownVOs.Count) - 1]);
            if (m_ScoreCount >= m_ScoreToCompleteActivity)
            {
                VOController.PlayVoiceOver(m_PreviousScore > 0 ? Won : Strike);
            }
        }
        m_PreviousScore = m_ScoreCount;
    }

    private void LetPupGo()
    {
        IfAlive(m_Onlooker)?.Carried.GiveBack(this, eCharacterStateID.IDLE);
        (m_Onlooker, m_MoveCharacter) = (null, false);
    }
}
