using System;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.StateMachines;

namespace ZARQ.Racing;

/// <summary>Waits for the start. Taps fill a meter, which also drains; its level at the start decides the first boost.</summary>
public sealed class TrackMovementRaceStartState : TrackMovementBaseState
{
    private float m_CurrentTapCount;

    /// <summary>How full it is, 0 to 1.</summary>
    public float CurrentTapRatio => Movement.RacingStats is { TapsToMaxMeter: > 0 } stats ? Maths.Clamp01(m_CurrentTapCount / stats.TapsToMaxMeter) : 0;

    public override void OnBegin()
    {
        base.OnBegin();
        InputHandler?.SetRaceStartRatio(0);
        m_CurrentTapCount = 0;
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        m_CurrentTapCount = Math.Max(0, m_CurrentTapCount - (Movement.RacingStats?.MeterDecreaseRate ?? 0) * deltaTime);
        InputHandler?.SetRaceStartRatio(CurrentTapRatio);
    }

    public override void OnAccelerate()
    {
        if (Movement.RacingStats is { } stats)
        {
            m_CurrentTapCount = Math.Clamp(m_CurrentTapCount + stats.MeterIncreaseRate, 0, stats.TapsToMaxMeter);
        }
    }

    [AliveOrNull]
    public override MachineState GetNextState()
    {
        if (Movement.RacingStats is not { } stats || (IsPlayed && m_CurrentTapCount <= stats.MinTapsForBoost))
        {
            return base.GetNextState();
        }
        var ratio = IsPlayed ? CurrentTapRatio : Movement.CurrentCharacterRaceController.GetAIRaceStartRatio();
        Movement.RuntimeRacingStats.InitialBoostDuration = ratio * stats.InitialBoostMaxDuration;
        return Movement.GetState(eTrackMovementStateID.BOOST) as MachineState;
    }
}
