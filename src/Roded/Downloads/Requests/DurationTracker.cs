using System;

namespace Roded.Downloads.Requests;

/// <summary>Measures how long something takes by the clock on the wall. A start and an end belong together in the same unit.</summary>
public sealed class DurationTracker
{
    private double m_StartTime;
    private double m_EndTime;

    public void Begin() => m_StartTime = Seconds;

    public void BeginInMilliseconds() => m_StartTime = Milliseconds;

    /// <summary>In whole seconds; a new measurement needs a new start.</summary>
    public double End(bool reset = true) => EndAt(Seconds);

    public double EndInMilliseconds(bool reset = true) => EndAt(Milliseconds);

    public double CurrentTimeElapsed()
    {
        m_EndTime = Seconds;
        return m_EndTime - m_StartTime;
    }

    private static double Seconds => DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    private static double Milliseconds => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    private double EndAt(double now)
    {
        var elapsed = now - m_StartTime;
        m_StartTime = m_EndTime = 0;
        return elapsed;
    }
}
