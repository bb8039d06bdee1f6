namespace Roded.Timing;

/// <summary>A countdown with events that its owner ticks.</summary>
public sealed class Timer(float startTime, bool useUnscaledTime = false) : BaseTimer(startTime, useUnscaledTime)
{
    public void ManagedUpdate() => UpdateTime();

    public void ManagedUpdate(float deltaTime) => UpdateTime(deltaTime);
}
