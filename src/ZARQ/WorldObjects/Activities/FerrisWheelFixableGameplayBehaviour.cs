/*
 * Holds the authored settings of a wheel that is tapped up to speed: steps that pair a number of
 * taps with a deceleration multiplier, and a required duration.
 */
using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

[Serializable]
public class FerrisWheelTimeoutData
{
    public int m_NumTaps;
    public float m_DecelerationMultiplier;
}

/// <summary>A wheel that is tapped until it keeps its speed.</summary>
public class FerrisWheelFixableGameplayBehaviour : BaseTimeControlledCurveBehaviour
{
    [Authored]
    protected List<FerrisWheelTimeoutData> m_TimeoutProgressionData = [];

    [Authored]
    protected float m_HighSpeedRequiredDuration;

    /// <summary>
    /// Hands out the list itself, so a caller's changes alter this wheel.
    /// </summary>
    public List<FerrisWheelTimeoutData> TimeoutProgressionData => m_TimeoutProgressionData;

    public float HighSpeedRequiredDuration
    {
        get => m_HighSpeedRequiredDuration;
        set => m_HighSpeedRequiredDuration = value;
    }
}
