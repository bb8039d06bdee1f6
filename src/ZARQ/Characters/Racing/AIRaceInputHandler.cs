using Engine.Numbers;
using ZARQ.Utilities;

namespace ZARQ.Racing;

/// <summary>An opponent: taps twice a second, boosts as soon as it can and does stunts as often as its level says.</summary>
public sealed class AIRaceInputHandler : RaceInputHandler
{
    // In seconds.
    private const float TAP_INTERVAL = 0.5f;
    private const float BOOST_COOLDOWN = 5;

    private readonly ManualUpdateTimer m_AITapTimer = new(TAP_INTERVAL);
    private readonly ManualUpdateTimer m_BoostCooldownTimer = new(BOOST_COOLDOWN);
    private bool m_BoostReady;

    private bool IsTapping => IfAlive(m_TrackMovementContext)?.CurrentState is { } state && state.StateId == eTrackMovementStateID.TAP;

    private float BoostCooldown => m_TrackMovementContext.CurrentCharacterRaceController?.BoostCooldownDuration ?? BOOST_COOLDOWN;

    public override void PrepareForRace(TrackMovementContext context)
    {
        base.PrepareForRace(context);
        m_BoostReady = false;
        m_AITapTimer.OnDone = OnTapTimerDone;
        m_AITapTimer.IsHandlingPauseManager = m_BoostCooldownTimer.IsHandlingPauseManager = true;
        m_AITapTimer.Start(TAP_INTERVAL);
        m_BoostCooldownTimer.OnDone = OnBoostCooldownDone;
        m_BoostCooldownTimer.StartTime = BoostCooldown + (context.RacingStats?.BoostDuration ?? 0);
    }

    public override void UpdateInputs(float deltaTime)
    {
        m_AITapTimer.UpdateTimer(deltaTime);
        if (IsTapping)
        {
            m_BoostCooldownTimer.UpdateTimer(deltaTime);
        }
    }

    public override void OnTrackStateChanged()
    {
        if (m_TrackMovementContext.PreviousStateId == eTrackMovementStateID.RACE_START)
        {
            m_BoostCooldownTimer.Start(BoostCooldown);
        }
    }

    public override void OnTrickEntered()
    {
        if (IfAlive(m_TrackMovementContext)?.CurrentCharacterRaceController is { } racer && racer.GetAITrickChanceRatio() >= SharedRandom.Range(0f, 1f))
        {
            TriggerStunt();
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        m_AITapTimer.OnDone = m_BoostCooldownTimer.OnDone = null;
        m_AITapTimer.Stop();
        m_BoostCooldownTimer.Stop();
    }

    private void OnTapTimerDone()
    {
        m_AITapTimer.Start();
        if (!IsTapping)
        {
            return;
        }
        TriggerAccelerate();
        if (m_BoostReady)
        {
            TriggerBoost();
            m_BoostReady = false;
            m_BoostCooldownTimer.Start(BoostCooldown + (m_TrackMovementContext.RacingStats?.BoostDuration ?? 0));
        }
    }

    private void OnBoostCooldownDone() => m_BoostReady = true;
}
