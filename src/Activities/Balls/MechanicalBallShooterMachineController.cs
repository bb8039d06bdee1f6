/*
 * Runs a ball machine as a chain of states whose behaviours, at the end, call into the controller.
 * Choosing a target moves the mark, turns the machine and waits for the pup; shooting waits out
 * the recoil, launches a ball and judges the catch when it lands. Both steps keep a handler that
 * ends their state once the step is done. UpdateController watches for a pup that arrives during
 * the wait or the flight, and timers pace the animations and the drop from the mouth. StartGame
 * must supply the pup and the game's handlers before a catch can count, and ResetGame clears them
 * and restarts the states.
 */
using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>
/// Throws balls to a mark on the ground, where a pup catches them with its mouth. It waits for the pup, but not for ever. Its states say
/// when it aims, shoots and rests, and a <see cref="MechanicalBallShooterController"/> counts the points.
/// </summary>
public class MechanicalBallShooterMachineController : WorldObjectBaseController
{
    // In seconds.
    public const float DEFAULT_ROTATE_DURATION = 0.7f;
    public const float SHOOT_DELAY = 2;
    /// <summary>
    /// Time from the start of the shoot animation until the ball leaves, counted by
    /// m_LaunchRecoilDelayTimer.
    /// </summary>
    public const float SHOOT_RECOIL_DELAY = 0.3f;
    public const float CATCH_AIR_ANIMATION_INTRO_DURATION = 0.23f;
    /// <summary>
    /// A late pup starts its ground catch when no more than this is left of the flight, so that the
    /// intro is over about when the ball lands.
    /// </summary>
    public const float CATCH_GROUND_ANIMATION_INTRO_DURATION = 0.3f;
    public const float DROP_ANIMATION_END_DURATION = 0.18f;
    public const float PULSE_ROTATION_DURATION = 5;

    public const string SHOOT_STATE = "Shoot";

    /// <summary>So near to the mark, in metres, the pup is there.</summary>
    public const float MIN_DISTANCE_TO_CATCH_BALL = 0.6f;

    /// <summary>The mark never comes twice to the same strip of the field.</summary>
    public const int SHOOT_AREA_COUNT = 4;

    public static readonly Vector3 PULSE_SCALE = new(0.25f, 0.25f, 0.25f);
    public static readonly Vector3 TARGET_HINT_ROTATION = new(0, 180, 0);

    // To which strips it goes from each.
    private static readonly int[][] s_next = [[2, 3], [3], [0], [0, 1]];

    // A form that doesn't act out the catch lets the ball go all the same.
    private const float LongestInMouth = 1.2f;

    /// <summary>
    /// Degrees to either side of straight ahead. A mark at one edge of the area gives -30, in the
    /// middle 0, at the other edge 30.
    /// </summary>
    private const float FurthestTurn = 30;

    private readonly record struct MechanicalBallShooterMachineShootArea(float m_MinX, float m_MaxX);

    /// <summary>
    /// Its X and Z bounds are read only in Initialize, so moving the area later doesn't move the
    /// strips.
    /// </summary>
    [Authored, Needed]
    protected BoxCollider m_TargetArea;

    [Authored, Needed]
    protected SceneObject m_Target;

    /// <summary>The mark as it is seen.</summary>
    [Authored, Needed]
    protected Transform m_TargetVisualAnchor;

    [Authored]
    protected float m_RotateTowardTargetDuration = DEFAULT_ROTATE_DURATION;

    /// <summary>The part that turns to the mark.</summary>
    [Authored, Needed]
    protected Transform m_RotationAnchor;

    [Authored]
    protected ShootableObject m_ToDuplicate;

    [Authored, Needed]
    protected Transform m_ToShootFromAnchor;

    /// <summary>The height of the throw above the straight line, in metres.</summary>
    [Authored]
    protected float m_HeightStrength = 2;

    /// <summary>Seconds in the air.</summary>
    [Authored]
    protected float m_ShootDuration = 0.75f;

    [Authored]
    protected List<ParticleEmitter> m_MuzzleFlashParticles = [];

    [Authored]
    protected Animator m_CanonAnimator;

    [Authored]
    protected string m_TurnLeftSfx = "";

    [Authored]
    protected string m_TurnRightSfx = "";

    [Authored]
    protected string m_ShootSfx = "";

    /// <summary>A sound for each catch.</summary>
    [Authored]
    protected List<string> m_CatchSfxs = [];

    protected Character m_CurrentCharacter;
    protected CharacterAnimationController m_CharacterAnimationController;
    protected bool m_IsFirstShot = true;
    /// <summary>
    /// Chooses between a jump and a ground catch, and sets the height Launch aims at. It is decided
    /// again for each ball in OnShootDelayDone.
    /// </summary>
    protected bool m_IsCharacterAtTargetAreaBeforeBallLaunch;
    /// <summary>
    /// Lets UpdateController look for the pup. It is on in two spans: while the machine waits after
    /// its turn, and during the flight of a ball launched without the pup on the mark.
    /// </summary>
    protected bool m_CheckIfCharacterAtTargetPositionOnUpdate;
    /// <summary>
    /// Set when the ground catch has begun in flight, so that OnTargetReached doesn't start it a
    /// second time.
    /// </summary>
    protected bool m_HasCharacterPlayedCatchGround;
    protected Vector3 m_TargetLocalPosition;
    protected bool m_IsGameStarted;
    protected MechanicalBallShooterController m_BallShooterController;
    /// <summary>
    /// This handler and the next serve one step each and are raised once; the three after them
    /// serve every ball until ForgetGame.
    /// </summary>
    protected Action m_OnRotationTowardTargetDoneAction;
    protected Action m_OnShootDoneAction;
    protected Action m_OnBallCaught;
    protected Action m_OnBallMissed;
    protected Action m_OnCharacterCatchCompleted;
    /// <summary>
    /// Balls in the air. A ball leaves the list when it lands, so one in the pup's mouth is tracked
    /// by m_CurrentBallInMouth instead.
    /// </summary>
    protected readonly List<ShootableObject> m_LaunchingItems = [];
    protected readonly ManualUpdateTimer m_ShootDelayTimer = new(SHOOT_DELAY) { IsHandlingPauseManager = true };
    protected readonly ManualUpdateTimer m_CatchAirDelayTimer = new(0) { IsHandlingPauseManager = true };

    private readonly ManualUpdateTimer m_DropBallTimer = new(DROP_ANIMATION_END_DURATION) { IsHandlingPauseManager = true };
    private readonly ManualUpdateTimer m_LaunchRecoilDelayTimer = new(SHOOT_RECOIL_DELAY) { IsHandlingPauseManager = true };
    private readonly ManualUpdateTimer m_FlightTimer = new(0) { IsHandlingPauseManager = true };
    private readonly ManualUpdateTimer m_HoldsBallTimer = new(LongestInMouth) { IsHandlingPauseManager = true };
    private readonly List<MechanicalBallShooterMachineShootArea> m_MechanicalBallShooterMachineShootAreas = [];
    private float m_MinX;
    private float m_MaxX;
    private float m_MinZ;
    private float m_MaxZ;
    /// <summary>
    /// Index of the last strip, or -1 while none has been drawn; the first mark, in the middle,
    /// leaves it at -1.
    /// </summary>
    private int m_LastChosenArea = -1;
    private Tween m_TargetVisualSequence;
    private Tween m_TargetVisualRotateTweener;
    private Tween m_RotateTweener;
    private ShootableObject m_CurrentBallInMouth;

    /// <summary>
    /// Ties each timer to what follows it. m_FlightTimer has no handler because it serves only as a
    /// clock for FlightTimeLeft.
    /// </summary>
    public MechanicalBallShooterMachineController()
    {
        Run(m_ShootDelayTimer, OnShootDelayDone);
        Run(m_CatchAirDelayTimer, OnCatchAirDelayTimerDone);
        Run(m_DropBallTimer, OnCharacterCatchCompleted);
        Run(m_LaunchRecoilDelayTimer, Launch);
        Run(m_HoldsBallTimer, DropBall);
        Run(m_FlightTimer);
    }

    /// <summary>The mark is shown and waits for the pup.</summary>
    public bool IsGameStarted => m_IsGameStarted;

    protected virtual float MinDistanceToCatchBall => MIN_DISTANCE_TO_CATCH_BALL;

    protected Vector3 TargetPlace => m_Target.Transform.Position;

    protected bool IsCharacterAtTarget => DistanceToTarget <= MIN_DISTANCE_TO_CATCH_BALL;

    /// <summary>
    /// Measured on the ground plane, so a jump or a slope doesn't count. Without a living pup it is
    /// infinite, which makes IsCharacterAtTarget false without a further check.
    /// </summary>
    protected float DistanceToTarget => Alive(m_CurrentCharacter) ? ((m_CurrentCharacter.Transform.Position - TargetPlace) with { Y = 0 }).Length : float.PositiveInfinity;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        // With a flight of 0.75 s the jump starts 0.75 - 0.23 = 0.52 s after the launch, so its
        // intro ends as the ball arrives. Launch starts the timer without a time and so relies on
        // this value.
        m_CatchAirDelayTimer.StartTime = m_ShootDuration - CATCH_AIR_ANIMATION_INTRO_DURATION;
        // Here size is already half the collider's size, so centre minus and plus size give the
        // two edges.
        var (place, center, size) = (m_TargetArea.Transform.LocalPosition, m_TargetArea.Center, m_TargetArea.Size / 2);
        (m_MinX, m_MaxX) = (place.X + center.X - size.X, place.X + center.X + size.X);
        (m_MinZ, m_MaxZ) = (place.Z + center.Z - size.Z, place.Z + center.Z + size.Z);
        // Emptied first, so that a second Initialize doesn't append strips; the indices in s_next
        // must match this list.
        m_MechanicalBallShooterMachineShootAreas.Clear();
        // An area from X -2 to 2 gives strips 1 wide: -2 to -1, -1 to 0, 0 to 1 and 1 to 2.
        var width = (m_MaxX - m_MinX) / SHOOT_AREA_COUNT;
        for (var i = 0; i < SHOOT_AREA_COUNT; i++)
        {
            m_MechanicalBallShooterMachineShootAreas.Add(new MechanicalBallShooterMachineShootArea(m_MinX + i * width, m_MinX + (i + 1) * width));
        }
    }

    public override void Dispose()
    {
        foreach (var tween in (Tween[])[m_TargetVisualSequence, m_TargetVisualRotateTweener, m_RotateTweener])
        {
            tween?.Kill();
        }
        DestroyLaunchedItems();
        // The pup would go on carrying it.
        IfAlive(m_CurrentBallInMouth)?.Stop(callOnArrived: false, destroy: true);
        base.Dispose();
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (!m_CheckIfCharacterAtTargetPositionOnUpdate || !IsCharacterAtTarget)
        {
            return;
        }
        // A running delay timer means the machine is still waiting, so the pup's arrival cuts the
        // wait short. The timer is stopped first, or it would call OnShootDelayDone again later.
        if (m_ShootDelayTimer.IsStarted)
        {
            m_ShootDelayTimer.Stop();
            OnShootDelayDone();
        }
        else if (FlightTimeLeft <= CATCH_GROUND_ANIMATION_INTRO_DURATION)
        {
            PrepareCharacterToCatch(isInAir: false);
        }
    }

    /// <summary>
    /// Infinite when no flight is timed, so the comparison in UpdateController can't start a ground
    /// catch then.
    /// </summary>
    protected float FlightTimeLeft => m_FlightTimer.IsStarted ? m_FlightTimer.TimeLeft : float.PositiveInfinity;

    /// <summary>
    /// Stores the pup and the handlers before it ends the current state, since the next state's
    /// behaviour may act at once and its steps use them. A missing pup is tolerated: it is never on
    /// the mark, so the balls are missed.
    /// </summary>
    public virtual void StartGame(Character pup, Action onCaught, Action onMissed, Action onCatchCompleted, MechanicalBallShooterController game)
    {
        m_IsGameStarted = true;
        m_BallShooterController = game;
        m_CurrentCharacter = pup;
        m_CharacterAnimationController = IfAlive(pup)?.GetCharacterController<CharacterAnimationController>();
        (m_OnBallCaught, m_OnBallMissed, m_OnCharacterCatchCompleted) = (onCaught, onMissed, onCatchCompleted);
        WorldObject?.ForceEndCurrentState();
        PrepareBall();
    }

    /// <summary>Ends it, wherever it was.</summary>
    public virtual void ResetGame(bool destroyItems)
    {
        (m_IsGameStarted, m_IsFirstShot, m_LastChosenArea) = (false, true, -1);
        // Must come before ForgetGame, which clears the very pup that has to be released.
        LetPupGo();
        // If destroyItems is false, balls still in the air land later. With the pup and handlers
        // gone they count as missed and no one is told.
        ForgetGame();
        (m_CheckIfCharacterAtTargetPositionOnUpdate, m_HasCharacterPlayedCatchGround) = (false, false);
        // A timer left running would go on with the old game; the recoil timer, for one, would
        // still launch a ball.
        m_ShootDelayTimer.Stop();
        m_LaunchRecoilDelayTimer.Stop();
        m_CatchAirDelayTimer.Stop();
        if (destroyItems)
        {
            DestroyLaunchedItems();
        }
        HideHint();
        // The old turn is killed so that it can't finish and call OnRotationComplete. The turn
        // back to straight ahead has no such handler.
        m_RotateTweener?.Kill();
        m_RotateTweener = m_RotationAnchor.TweenLocalRotation(Vector3.Zero, m_RotateTowardTargetDuration).WithEase(Ease.Linear).OnClock(TweenClock.Game);
        // Last, so that the states begin anew on fields that are already cleared.
        WorldObject?.ForceRestartContext();
    }

    public void StopGame(bool destroyItems) => ResetGame(destroyItems);

    public void OnGameCompleted(bool destroyItems) => ResetGame(destroyItems);

    /// <summary>On to the next ball.</summary>
    public void OnGameContinue() => WorldObject?.ForceEndCurrentState();

    /// <summary>Shows where there is something to play.</summary>
    public void PlayIdleHint()
    {
        m_TargetLocalPosition = Middle;
        // Starts from nothing, so that ShowHint's growth to full size can be seen.
        m_TargetVisualAnchor.LocalScale = Vector3.Zero;
        ShowHint(isEndless: true);
    }

    /// <summary>
    /// onChosen is raised by OnShootDelayDone and not at the end of the turn, so the state also
    /// covers the wait for the pup.
    /// </summary>
    public void ChooseTarget(Action onChosen)
    {
        m_OnRotationTowardTargetDoneAction = onChosen;
        if (m_IsFirstShot)
        {
            m_TargetLocalPosition = Middle;
            ShowHint(isEndless: false);
            // Cleared only after ShowHint, which reads it to know that the mark need not shrink
            // away first.
            m_IsFirstShot = false;
        }
        else
        {
            // After the first shot any strip may come; from then on s_next decides. From strip 1
            // the only entry is 3, and from 3 the mark goes to 0 or 1.
            var next = m_LastChosenArea < 0 ? SharedRandom.Range(0, SHOOT_AREA_COUNT) : s_next[m_LastChosenArea][SharedRandom.Range(0, s_next[m_LastChosenArea].Length)];
            var area = m_MechanicalBallShooterMachineShootAreas[m_LastChosenArea = next];
            m_TargetLocalPosition = new Vector3(SharedRandom.Range(area.m_MinX, area.m_MaxX), m_TargetArea.Transform.LocalPosition.Y, SharedRandom.Range(m_MinZ, m_MaxZ));
            ShowHint(isEndless: false);
        }
        // The turn begins while an old mark may still be shrinking. m_Target moves only after that
        // 0.5 s, so the turn, 0.7 s by default, must last longer, or OnRotationComplete would
        // measure the distance to the old place.
        RotateTowardTarget();
    }

    /// <summary>
    /// onDone is raised when the ball lands. With the default values the step lasts 0.3 s of recoil
    /// plus 0.75 s of flight, 1.05 s in all.
    /// </summary>
    public virtual void Shoot(Action onDone)
    {
        m_OnShootDoneAction = onDone;
        IfAlive(m_CanonAnimator)?.Play(SHOOT_STATE, normalizedTime: 0);
        m_LaunchRecoilDelayTimer.Start(SHOOT_RECOIL_DELAY);
    }

    public void Cooldown() => HideHint();

    /// <summary>Called when the machine has turned to the mark.</summary>
    protected virtual void OnRotationComplete()
    {
        if (IsCharacterAtTarget)
        {
            OnShootDelayDone();
        }
        else
        {
            m_CheckIfCharacterAtTargetPositionOnUpdate = true;
            m_ShootDelayTimer.Start(SHOOT_DELAY);
        }
    }

    /// <summary>The pup is there, or will have to hurry.</summary>
    protected virtual void OnShootDelayDone()
    {
        // Reached straight from the end of the turn, from the timer or from UpdateController. The
        // distance is measured here for all three, and ending the watch keeps UpdateController
        // from coming back before the launch.
        m_CheckIfCharacterAtTargetPositionOnUpdate = false;
        m_IsCharacterAtTargetAreaBeforeBallLaunch = IsCharacterAtTarget;
        if (m_IsCharacterAtTargetAreaBeforeBallLaunch)
        {
            PrepareCharacterToCatch(isInAir: true);
        }
        Handlers.RaiseAndForget(ref m_OnRotationTowardTargetDoneAction);
    }

    /// <param name="isInAir">Whether the pup was there in time, and jumps.</param>
    protected virtual void PrepareCharacterToCatch(bool isInAir)
    {
        // Ends the watch, so UpdateController can't start the same catch again in the next frame.
        m_CheckIfCharacterAtTargetPositionOnUpdate = false;
        m_IsCharacterAtTargetAreaBeforeBallLaunch = isInAir;
        HoldPup();
        if (isInAir)
        {
            // The jump follows when the ball is on its way.
            return;
        }
        m_HasCharacterPlayedCatchGround = true;
        Animate(eAnimationEvent.CATCH_GROUND);
    }

    protected virtual void OnCatchAirDelayTimerDone() => Animate(eAnimationEvent.CATCH_AIR);

    protected virtual void PlayLauncherUseSFX() => SFX.Play(m_ShootSfx);

    /// <summary>For machines that must take a ball first.</summary>
    protected virtual void PrepareBall()
    {
    }

    /// <summary>
    /// An override must see to it that OnTargetReached is called for its ball, since that is where
    /// the handler that ends the shooting state is raised.
    /// </summary>
    protected virtual void LaunchNextBall(Vector3 target)
    {
        if (!Alive(m_ToDuplicate))
        {
            return;
        }
        var ball = Instantiate(m_ToDuplicate, Transform);
        m_LaunchingItems.Add(ball);
        Throw(ball, target, m_ShootDuration, (landed, _) => OnTargetReached(landed));
    }

    protected void Throw(ShootableObject ball, Vector3 target, float duration, Action<ShootableObject, ShootableBehavior> onArrived)
    {
        ball.SceneObject.SetActive(true);
        ball.Transform.Position = m_ToShootFromAnchor.Position;
        ball.LaunchTo(null, target, m_HeightStrength, duration, onArrived);
    }

    protected virtual void OnTargetReached(ShootableObject ball)
    {
        // This may already start the next state, before the catch is judged. Hiding the mark does
        // no harm, as it changes only the visual anchor, while IsCharacterAtTarget measures to
        // m_Target.
        Handlers.RaiseAndForget(ref m_OnShootDoneAction);
        m_LaunchingItems.Remove(ball);
        if (IsCharacterAtTarget)
        {
            Catch(ball);
            // The flight is ended without its arrival handler, which would lead back here, and the
            // ball is kept because it goes into the mouth.
            ball.Stop(callOnArrived: false, destroy: false);
            PutInMouth(ball);
            // True for a pup that reached the mark too late for UpdateController to start the
            // ground catch in flight.
            if (!m_IsCharacterAtTargetAreaBeforeBallLaunch && !m_HasCharacterPlayedCatchGround)
            {
                HoldPup();
                Animate(eAnimationEvent.CATCH_GROUND);
            }
        }
        else
        {
            OnBallMissed();
        }
        (m_CheckIfCharacterAtTargetPositionOnUpdate, m_HasCharacterPlayedCatchGround) = (false, false);
    }

    protected void Catch(ShootableObject ball)
    {
        // Comes first, so that a count raised by the handler includes this ball when
        // PlayBallCaughtSFX reads BallsCaught.
        m_OnBallCaught?.Invoke();
        Locator.Get<VFXService>()?.PlayParticles(VFXService.eParticleType.IMPACT, ball.Transform.Position);
        PlayBallCaughtSFX();
    }

    protected virtual void OnCharacterCatchCompleted()
    {
        LetPupGo();
        m_OnCharacterCatchCompleted?.Invoke();
    }

    protected virtual void PlayBallCaughtSFX()
    {
        // With three sounds, catches 1 to 3 play entries 0 to 2, and a fourth plays nothing.
        if (IfAlive(m_BallShooterController) is { BallsCaught: > 0 } game && game.BallsCaught <= m_CatchSfxs.Count)
        {
            SFX.Play(m_CatchSfxs[game.BallsCaught - 1]);
        }
    }

    protected virtual void OnBallMissed()
    {
        LetPupGo();
        m_OnBallMissed?.Invoke();
    }

    protected void Animate(eAnimationEvent animation) => IfAlive(m_CharacterAnimationController)?.TriggerAnimationEvent(animation, null, DropBall);

    /// <summary>On the mark, with its face to the machine.</summary>
    protected void HoldPup()
    {
        const float Seconds = 0.12f;
        if (!Alive(m_CurrentCharacter))
        {
            return;
        }
        // Taken in this machine's name and given back in the same name by LetPupGo, which follows
        // a completed catch, a miss or a reset.
        m_CurrentCharacter.Carried.Take(this, null);
        var (pup, place) = (m_CurrentCharacter.Transform, TargetPlace with { Y = m_CurrentCharacter.Transform.Position.Y });
        pup.TweenPosition(place, Seconds);
        // Height is left out so that the pup doesn't tilt, and a zero vector is skipped because it
        // gives no direction to look in.
        if ((m_RotationAnchor.Position - place) with { Y = 0 } is var way && way != Vector3.Zero)
        {
            pup.TweenRotation(Quaternion.Look(way, Vector3.Up), Seconds);
        }
    }

    protected void LetPupGo() => IfAlive(m_CurrentCharacter)?.Carried.GiveBack(this, eCharacterStateID.IDLE);

    protected void HideHint(Action onHidden = null)
    {
        const float Seconds = 0.5f;
        m_TargetVisualRotateTweener?.Kill();
        m_TargetVisualSequence?.Kill();
        m_TargetVisualSequence = m_TargetVisualAnchor.TweenScale(0, Seconds).WithEase(Ease.InBack).OnClock(TweenClock.Game).OnCompleted(() =>
        {
            // Turned back so that the next half turn starts from zero. The anchor must be inactive
            // before onHidden runs: ShowHint, called from there, would otherwise take the mark for
            // a visible one.
            m_TargetVisualAnchor.LocalRotation = Quaternion.Identity;
            m_TargetVisualAnchor.SceneObject.SetActive(false);
            onHidden?.Invoke();
        });
    }

    private Vector3 Middle => new((m_MinX + m_MaxX) / 2, m_TargetArea.Transform.LocalPosition.Y, (m_MinZ + m_MaxZ) / 2);

    private void ShowHint(bool isEndless)
    {
        const float Seconds = 0.5f;
        // A mark still visible from an earlier shot shrinks first, and this method is called again
        // afterwards. By then the anchor is inactive, so the second call passes on and shows it at
        // the new place.
        if (m_TargetVisualAnchor.SceneObject.ActiveSelf && !m_IsFirstShot && !isEndless && m_TargetVisualAnchor.LocalScale.X > 0.01f)
        {
            HideHint(() => ShowHint(isEndless: false));
            return;
        }
        m_TargetVisualAnchor.SceneObject.SetActive(true);
        m_TargetVisualSequence?.Kill();
        var appears = Tweens.Sequence().OnClock(TweenClock.Game).Append(m_TargetVisualAnchor.TweenScale(1, Seconds).WithEase(Ease.OutBack));
        m_TargetVisualSequence = appears;
        if (isEndless)
        {
            // The endless pulse takes over the same field, so that HideHint and Dispose can kill
            // it.
            appears.OnCompleted(() => m_TargetVisualSequence = m_TargetVisualAnchor.PunchScale(PULSE_SCALE, Seconds, 0, 0).WithLoops(Tween.Endless).OnClock(TweenClock.Game));
        }
        else
        {
            // Growth 0.5 s, two pulses 1 s, a pause of 0.2 s and four quick pulses 1 s make 2.7 s.
            // That equals the default turn of 0.7 s plus SHOOT_DELAY, so the quick pulses fill the
            // last second of the longest wait.
            appears.Append(m_TargetVisualAnchor.PunchScale(PULSE_SCALE, Seconds, 0, 0)).Append(m_TargetVisualAnchor.PunchScale(PULSE_SCALE, Seconds, 0, 0)).AppendInterval(0.2f);
            for (var i = 0; i < 4; i++)
            {
                appears.Append(m_TargetVisualAnchor.PunchScale(PULSE_SCALE, Seconds / 2, 0, 0));
            }
        }
        m_TargetVisualRotateTweener?.Kill();
        m_TargetVisualRotateTweener = m_TargetVisualAnchor.TweenLocalRotation(TARGET_HINT_ROTATION, PULSE_ROTATION_DURATION, TurnWay.AsGiven).WithEase(Ease.Linear).OnClock(TweenClock.Game);
        LayTarget();
    }

    // The mark is flat, and each bump of the meadow would hide it.
    private void LayTarget()
    {
        const float CastFrom = 3;
        var target = m_Target.Transform;
        target.LocalPosition = m_TargetLocalPosition;
        target.Position = FollowTerrainHelper.SnapToTerrain(null, target, [target], true, true, false, 0, 0, CastFrom);
    }

    private void RotateTowardTarget()
    {
        m_RotateTweener?.Kill();
        // In an area from X -2 to 2, a mark at 1 lies at 0.75 of the width, which gives -30 + 0.75
        // * 60 = 15 degrees, or -15 if the machine stands on the area's positive Z side.
        var turn = Maths.Lerp(-FurthestTurn, FurthestTurn, Maths.InverseLerp(m_MinX, m_MaxX, m_TargetLocalPosition.X));
        if (m_TargetArea.Transform.ToLocal(m_RotationAnchor.Position).Z > 0)
        {
            // The machine faces the player, whose right is its left.
            turn = -turn;
        }
        SFX.Play(m_RotationAnchor.LocalEuler.Y > turn ? m_TurnLeftSfx : m_TurnRightSfx);
        m_RotateTweener = m_RotationAnchor.TweenLocalRotation(new Vector3(0, turn, 0), m_RotateTowardTargetDuration).WithEase(Ease.Linear).OnClock(TweenClock.Game).OnCompleted(OnRotationComplete);
    }

    private void Launch()
    {
        const float HighInAir = 1, HighOnGround = 0.25f;
        // Started together with the throw and for the same duration, so that FlightTimeLeft tells
        // UpdateController when the ball will land.
        m_FlightTimer.Start(m_ShootDuration);
        if (m_IsCharacterAtTargetAreaBeforeBallLaunch)
        {
            m_CatchAirDelayTimer.Start();
        }
        else
        {
            // The pup may still arrive during the flight, so the watch is on again.
            m_CheckIfCharacterAtTargetPositionOnUpdate = true;
        }
        // The height is fixed here: 1 m above the mark for a jump, 0.25 m for a ground catch. A
        // pup that comes later doesn't change the path.
        LaunchNextBall(TargetPlace + Vector3.Up * (m_IsCharacterAtTargetAreaBeforeBallLaunch ? HighInAir : HighOnGround));
        m_MuzzleFlashParticles.ForEach(static particles => IfAlive(particles)?.Play());
        PlayLauncherUseSFX();
    }

    /// <summary>
    /// Needs a living pup, which OnTargetReached ensures by checking IsCharacterAtTarget first.
    /// </summary>
    private void PutInMouth(ShootableObject ball)
    {
        // A ball still held is let go before its reference is overwritten.
        LetBallFall();
        m_CurrentBallInMouth = ball;
        ball.Transform.SetParent(IfAlive(m_CurrentCharacter.GetCharacterController<BasePickupController>()?.AttachmentAnchor) ?? m_CurrentCharacter.Transform);
        ball.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        m_HoldsBallTimer.Start(LongestInMouth);
    }

    // Called by the pup's own movement, by this name.
    private void DropBall()
    {
        // Either the animation or this timer brings the drop. Stopping it keeps a drop by the
        // animation from being followed by a second one.
        m_HoldsBallTimer.Stop();
        LetBallFall();
        // The pup stays held while the drop animation ends; OnCharacterCatchCompleted then frees
        // it.
        m_DropBallTimer.Start(DROP_ANIMATION_END_DURATION);
    }

    private void LetBallFall()
    {
        if (!Alive(m_CurrentBallInMouth))
        {
            return;
        }
        // Back under the machine, so that the ball no longer follows the pup's head.
        m_CurrentBallInMouth.Transform.SetParent(Transform);
        if (m_CurrentBallInMouth is TennisShootableObject falling)
        {
            falling.StartFallSequence(IfAlive(m_CurrentCharacter)?.Transform.Forward ?? Vector3.Zero);
        }
        m_CurrentBallInMouth = null;
    }

    private void DestroyLaunchedItems()
    {
        // Goes through a copy, so a change to the list during Stop can't break the loop. No
        // arrival is reported, so these balls don't count as missed.
        foreach (var ball in m_LaunchingItems.ToArray())
        {
            IfAlive(ball)?.Stop(callOnArrived: false, destroy: true);
        }
        m_LaunchingItems.Clear();
    }

    private void ForgetGame()
    {
        (m_OnBallCaught, m_OnBallMissed, m_OnCharacterCatchCompleted, m_OnShootDoneAction, m_OnRotationTowardTargetDoneAction) = (null, null, null, null, null);
        (m_CurrentCharacter, m_CharacterAnimationController) = (null, null);
    }
}

/// <summary>The base of the behaviours for the machine's states.</summary>
public abstract class MechanicalBallShooterMachineBehavior : WorldObjectBehavior
{
    protected MechanicalBallShooterMachineController m_MachineController;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_MachineController = CurrentWorldObject?.GetController<MechanicalBallShooterMachineController>();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        // Without a controller, as when the world object is missing, the state does nothing.
        if (Alive(m_MachineController))
        {
            Act();
        }
    }

    protected abstract void Act();

    /// <summary>
    /// Handed to the controller as the handler of a step, so the state lasts until the controller
    /// raises it.
    /// </summary>
    protected void EndState() => CurrentWorldObject?.ForceEndCurrentState();
}

/// <summary>Shows where there is something to play.</summary>
public sealed class MechanicalBallShooterMachineIdleBehavior : MechanicalBallShooterMachineBehavior
{
    /// <summary>
    /// Sets no end to its state; StartGame ends it.
    /// </summary>
    protected override void Act() => m_MachineController.PlayIdleHint();
}

/// <summary>Moves the mark, and turns the machine to it.</summary>
public sealed class MechanicalBallShooterMachineChooseTargetBehavior : MechanicalBallShooterMachineBehavior
{
    protected override void Act() => m_MachineController.ChooseTarget(EndState);
}

/// <summary>Throws a ball to the mark.</summary>
public sealed class MechanicalBallShooterMachineShootBehavior : MechanicalBallShooterMachineBehavior
{
    protected override void Act() => m_MachineController.Shoot(EndState);
}

/// <summary>Hides the mark.</summary>
public sealed class MechanicalBallShooterMachineCooldownBehavior : MechanicalBallShooterMachineBehavior
{
    /// <summary>
    /// Ends no state itself, so the machine rests until something else does, as OnGameContinue can.
    /// </summary>
    protected override void Act() => m_MachineController.Cooldown();
}
