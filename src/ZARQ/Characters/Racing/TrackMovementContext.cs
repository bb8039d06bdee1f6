using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Gameplay.Tracks;
using ZARQ.Characters;
using ZARQ.StateMachines;
using ZARQ.Utilities;

namespace ZARQ.Racing;

/// <summary>
/// Turns taps, boosts and stunts into the speed of a pup on a track. Its <see cref="CharacterRaceController"/> moves it on, and
/// the pup's <see cref="Player"/> drives as fast as it says.
/// </summary>
public class TrackMovementContext : MachineContext
{
    /// <summary>A vehicle that is faster than the limit by more than this brakes gradually; otherwise its speed is cut at once.</summary>
    private const float VELOCITY_EPSILON = 1;

    private readonly ManualUpdateTimer m_StopAccelerationTimer = new(0);
    private Player m_Player;
    private Character m_CurrentCharacter;
    private CharacterRaceController m_CurrentCharacterRaceController;
    private Action m_OnStateChanged;
    private CharacterRuntimeRacingStats m_RuntimeRacingStats;
    private bool m_DidAccelerationChangeThisFrame;
    private float m_Acceleration;
    private float m_Deceleration;
    private bool m_IsPaused;
    private float m_PausedCacheVelocity;

    public event Action OnStateChanged { add => Handlers.AddOnce(ref m_OnStateChanged, value); remove => m_OnStateChanged -= value; }

    /// <summary>In metres a second.</summary>
    public float CurrentVelocity => IfAlive(m_Player)?.CurrentVelocity ?? 0;

    public float CurrentAcceleration => m_Acceleration;

    /// <summary>Null while the machine isn't set up.</summary>
    public CharacterRuntimeRacingStats RuntimeRacingStats => m_RuntimeRacingStats;

    [AliveOrNull]
    public Character CurrentCharacter => IfAlive(m_CurrentCharacter);

    [AliveOrNull]
    public CharacterRaceController CurrentCharacterRaceController => IfAlive(m_CurrentCharacterRaceController);

    [AliveOrNull]
    public new TrackMovementBaseState CurrentState => CurrentMachineState as TrackMovementBaseState;

    [AliveOrNull]
    public CharacterRacingStats RacingStats => CurrentCharacterRaceController?.CharacterRacingStats;

    public override void Initialize(Dictionary<string, object> initializationParameters)
    {
        if (m_IsInitialized)
        {
            return;
        }
        base.Initialize(initializationParameters);
        m_RuntimeRacingStats = new CharacterRuntimeRacingStats();
        m_StopAccelerationTimer.IsHandlingPauseManager = true;
        m_StopAccelerationTimer.OnDone = OnStopAccelerationTimerDone;
    }

    public override void Dispose()
    {
        base.Dispose();
        m_RuntimeRacingStats = null;
        m_StopAccelerationTimer.OnDone = null;
        m_StopAccelerationTimer.Stop();
        (m_Player, m_CurrentCharacter, m_CurrentCharacterRaceController) = (null, null, null);
    }

    public void Setup(Player player, Character currentCharacter)
    {
        (m_Player, m_CurrentCharacter) = (player, currentCharacter);
        m_CurrentCharacterRaceController = currentCharacter.GetCharacterController<CharacterRaceController>();
        EnableDeceleration(true);
    }

    public override void UpdateContext(float deltaTime)
    {
        base.UpdateContext(deltaTime);
        if (!m_IsPaused)
        {
            UpdateVelocity(deltaTime);
            m_StopAccelerationTimer.UpdateTimer(deltaTime);
        }
    }

    public override void SetState(MachineState state)
    {
        base.SetState(state);
        Guard.Raise(m_OnStateChanged);
    }

    public void SetAcceleration(float acceleration)
    {
        m_Acceleration = Math.Clamp(acceleration, 0, RacingStats?.MaxAcceleration ?? 0);
        m_DidAccelerationChangeThisFrame = m_Acceleration > 0;
    }

    public void ForceVelocity(float velocity) => IfAlive(m_Player)?.CurrentVelocity = velocity;

    public void EnableDeceleration(bool isEnabled) => m_Deceleration = isEnabled ? RacingStats?.Deceleration ?? 0 : 0;

    public void Pause()
    {
        if (m_IsPaused)
        {
            // The vehicle's speed is kept already, and stands at nothing now.
            return;
        }
        m_PausedCacheVelocity = CurrentVelocity;
        ForceVelocity(0);
        m_IsPaused = true;
    }

    public void Resume()
    {
        if (m_IsPaused)
        {
            ForceVelocity(m_PausedCacheVelocity);
            m_IsPaused = false;
        }
    }

    public void Accelerate() => CurrentState?.OnAccelerate();

    public void Boost() => CurrentState?.OnBoost();

    public void Stunt() => CurrentState?.OnStunt();

    private void UpdateVelocity(float deltaTime)
    {
        if (CurrentCharacterRaceController is not { } racer || !Alive(m_Player))
        {
            return;
        }
        var highest = CurrentState?.MaxCharacterVelocity ?? racer.MaxVelocity;
        var before = m_Player.CurrentVelocity;
        var velocity = before - m_Deceleration * deltaTime;
        if (before - highest <= VELOCITY_EPSILON)
        {
            velocity = Math.Clamp(velocity + m_Acceleration * deltaTime, 0, highest);
        }
        m_Player.CurrentVelocity = velocity;
        if (m_DidAccelerationChangeThisFrame)
        {
            m_DidAccelerationChangeThisFrame = false;
            m_StopAccelerationTimer.Start(RacingStats.EngineStopAccelerationDelay);
        }
        racer.CurrentRaceInputHandler?.SetTapUISpeedRatio(velocity / racer.MaxBoostedVelocity);
    }

    private void OnStopAccelerationTimerDone() => m_Acceleration = 0;

    /// <summary>The values that are chosen for one race.</summary>
    public sealed class CharacterRuntimeRacingStats
    {
        /// <summary>In seconds: the length of the boost at the start.</summary>
        public float InitialBoostDuration;

        /// <summary>Of the next boost only; 0 for the usual time.</summary>
        public float CustomBoostDuration;

        public void Reset() => (InitialBoostDuration, CustomBoostDuration) = (0, 0);
    }
}
