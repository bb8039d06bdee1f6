using Engine.Objects;
using Roded.Audio;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Utilities;

namespace ZARQ.Racing;

/// <summary>Full pull and a higher top speed, for a few seconds.</summary>
public sealed class TrackMovementBoostState : TrackMovementBaseState
{
    private const string BOOST_SFX = "BoostLoopingSFX";

    /// <summary>Shown while the boost lasts.</summary>
    [Authored]
    private SceneObject m_VehicleBoostVFX;

    private readonly ManualUpdateTimer m_BoostDurationTimer = new(0) { IsHandlingPauseManager = true };

    public TrackMovementBoostState() => Run(m_BoostDurationTimer, OnBoostDone);

    /// <summary>Won before the start.</summary>
    public bool IsRaceStartBoost { get; private set; }

    // The same for everybody: only on their own wheels opponents are slower.
    public override float MaxCharacterVelocity => Movement.RacingStats?.MaxBoostedVelocity ?? 0;

    public override void OnBegin()
    {
        base.OnBegin();
        IsRaceStartBoost = false;
        var duration = GetBoostDuration();
        m_BoostDurationTimer.Start(duration);
        // Also one that lasts no time: a racer who hasn't tapped at the start gets away by it.
        Pull();
        TryChangeBoostFX(true);
        AtEnd(() => TryChangeBoostFX(false));
        if (Movement.PreviousStateId == eTrackMovementStateID.RACE_START)
        {
            IsRaceStartBoost = true;
        }
        else if (Movement.PreviousStateId == eTrackMovementStateID.AUTOPILOT
            && Movement.GetState(eTrackMovementStateID.AUTOPILOT) is TrackMovementAutopilotState { } jump && (jump.WasBoosting || jump.DidPerformStunt))
        {
            // A boost for a stunt costs nothing.
            if (jump.WasBoosting)
            {
                InputHandler?.ResumeBoostEmptying();
            }
        }
        else
        {
            Empty(duration);
        }
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        Pull();
    }

    public override void OnBoost()
    {
        IsRaceStartBoost = false;
        var duration = GetBoostDuration();
        m_BoostDurationTimer.Start(duration);
        TryChangeBoostFX(true);
        Empty(duration);
    }

    private void Pull() => Movement.SetAcceleration(Movement.RacingStats?.MaxAcceleration ?? 0);

    private void Empty(float duration) => InputHandler?.DoBoostEmptying(duration, Movement.RacingStats?.BoostCooldownDuration ?? 0);

    private float GetBoostDuration()
    {
        var decided = Movement.RuntimeRacingStats;
        if (decided.CustomBoostDuration > 0)
        {
            var custom = decided.CustomBoostDuration;
            decided.CustomBoostDuration = 0;
            return custom;
        }
        return Movement.PreviousStateId == eTrackMovementStateID.RACE_START ? decided.InitialBoostDuration : Movement.RacingStats?.BoostDuration ?? 0;
    }

    private void OnBoostDone() => Movement.SetState(eTrackMovementStateID.TAP);

    private void TryChangeBoostFX(bool isVisible)
    {
        IfAlive(m_VehicleBoostVFX)?.SetActive(isVisible);
        if (!IsPlayed)
        {
            return;
        }
        if (AudioManager.Existing is { } audio && audio.IsLoopingSFXPlaying(BOOST_SFX) != isVisible)
        {
            if (isVisible)
            {
                audio.PlayLoopingSFX(BOOST_SFX, "ZARQ_MotoRace_Boost_START", "ZARQ_MotoRace_Boost_LOOP", "ZARQ_MotoRace_Boost_END", 1, fadeIn: false);
            }
            else
            {
                audio.StopLoopingSFX(BOOST_SFX, fadeOut: false);
            }
        }
        Movement.CurrentCharacter.GetCharacterController<VehicleSFXController>()?.ForceBoostSFX = isVisible;
        if (Locator.Get<UIService>()?.GetLoadedUIHandler<ParticlesUIHandler>(eUIHandlerType.FX_BOOST_RACING) is { } wind)
        {
            if (isVisible)
            {
                wind.Show(false);
            }
            else
            {
                wind.Hide(false);
            }
        }
    }
}
