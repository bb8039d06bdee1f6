using System;
using Engine.Numbers;
using Roded.Types;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>The rules of a tug of war: each tap and each pull of the opponent moves the rope, and the opponent gets tired.</summary>
public sealed class TugOfWarMatch
{
    private const float TAP_VALUE = 0.25f;
    private const float MIN_RATIO = -1;
    private const float MID_RATIO = 0;
    private const float MAX_RATIO = 1;
    private const float CLOSE_THRESHOLD = 0.95f;
    private const float SET_POSITION_SPEED = 3;
    private const float SWITCH_INTENSITY_INTERVAL = 3;

    /// <summary>Seconds between two pulls of the opponent, the longer the more tired it is.</summary>
    private static readonly MinMaxFloat[] OPPONENT_TAP_INTENSITIES = [new(0.25f, 0.5f), new(0.5f, 0.75f), new(0.75f, 1), new(1, 1.25f)];

    private readonly ManualUpdateTimer m_IntensityTimer = new(SWITCH_INTENSITY_INTERVAL) { IsHandlingPauseManager = true };
    private readonly ManualUpdateTimer m_BetweenTapTimer = new(0) { IsHandlingPauseManager = true };
    private readonly TapPace m_Pace = new();
    private int m_CurrentIntensityIndex;
    private float m_TargetRatio;

    public TugOfWarMatch() => (m_IntensityTimer.OnDone, m_BetweenTapTimer.OnDone) = (OnOpponentTires, OnOpponentPulls);

    /// <summary>Called after each tap and each pull.</summary>
    public Action OnPulled { get; set; }

    /// <summary>How much the opponent pulls as fast as the player does: 0 not at all, 1 altogether.</summary>
    public float FollowsPlayer { get; set; }

    /// <summary>Where the rope is: from -1, the opponent has won, to 1. It follows the pulls.</summary>
    public float CurrentRatio { get; private set; }

    public bool IsDecided => CurrentRatio is MIN_RATIO or MAX_RATIO;

    /// <summary>Before that the opponent does nothing.</summary>
    public bool HasBegun { get; private set; }

    public void Begin()
    {
        HasBegun = true;
        m_IntensityTimer.Start();
        m_BetweenTapTimer.Start();
    }

    /// <summary>The opponent pulls no more.</summary>
    public void Stop()
    {
        m_IntensityTimer.Stop();
        m_BetweenTapTimer.Stop();
    }

    public void Reset()
    {
        Stop();
        HasBegun = false;
        (m_TargetRatio, CurrentRatio, m_CurrentIntensityIndex) = (MID_RATIO, MID_RATIO, 0);
    }

    /// <summary>Another player may be slower.</summary>
    public void ForgetPace() => m_Pace.Reset();

    public void Tap()
    {
        m_Pace.OnTap();
        Pull(TAP_VALUE);
    }

    /// <summary>Whether the rope has moved.</summary>
    public bool Update(float deltaTime)
    {
        m_Pace.Update(deltaTime);
        m_IntensityTimer.UpdateTimer(deltaTime);
        m_BetweenTapTimer.UpdateTimer(deltaTime);
        if (CurrentRatio == m_TargetRatio)
        {
            return false;
        }
        CurrentRatio = (CurrentRatio + (m_TargetRatio - CurrentRatio) * Maths.Clamp01(deltaTime * SET_POSITION_SPEED)) switch
        {
            <= -CLOSE_THRESHOLD => MIN_RATIO,
            >= CLOSE_THRESHOLD => MAX_RATIO,
            var between => between,
        };
        return true;
    }

    private void Pull(float by)
    {
        m_TargetRatio = Math.Clamp(m_TargetRatio + by, MIN_RATIO, MAX_RATIO);
        OnPulled?.Invoke();
    }

    private void OnOpponentPulls()
    {
        m_BetweenTapTimer.Start(OPPONENT_TAP_INTENSITIES[m_CurrentIntensityIndex].GetRandomValue() / m_Pace.Follow(FollowsPlayer));
        Pull(-TAP_VALUE);
    }

    private void OnOpponentTires()
    {
        m_CurrentIntensityIndex = Math.Clamp(m_CurrentIntensityIndex + 1, 0, OPPONENT_TAP_INTENSITIES.Length - 1);
        if (m_CurrentIntensityIndex < OPPONENT_TAP_INTENSITIES.Length - 1)
        {
            m_IntensityTimer.Start();
        }
    }
}
