/*
 * Hooks a countdown to the frame loop when it is made and unhooks it in Dispose. Until then the
 * loop's event keeps a reference to the timer, so its user must dispose of it.
 */
using System;
using Roded.FrameHooks;

namespace Roded.Timing;

/// <summary>A countdown that ticks itself every frame until it is disposed.</summary>
public sealed class AutoTimer : BaseTimer
{
    public AutoTimer(float startTime, bool useUnscaledTime = false) : base(startTime, useUnscaledTime)
        => TimingPlayerLoop.Updated += UpdateTime;

    [Obsolete("The owner is not needed; use AutoTimer(startTime, useUnscaledTime).")]
    public AutoTimer(object owner, float startTime) : this(startTime)
    {
    }

    protected override void Dispose(bool disposing)
    {
        base.Dispose(disposing);
        TimingPlayerLoop.Updated -= UpdateTime;
    }
}
