using System;
using System.Diagnostics;
using System.Threading;

namespace Engine.Frame;

/// <summary>
/// Holds the game at 60 frames a second, since parts of it move by a constant each frame, and lets the processor
/// rest in between. A frame that was late is made up for by half a frame at most, so that none ever rush.
/// </summary>
internal sealed class FramePacer
{
    private static readonly TimeSpan s_frame = TimeSpan.FromSeconds(1 / 60.0);

    private readonly Stopwatch _watch = Stopwatch.StartNew();
    private TimeSpan _next;

    /// <summary>Seconds since the start.</summary>
    public double Now => _watch.Elapsed.TotalSeconds;

    public void WaitForFrame()
    {
        var early = _next - _watch.Elapsed;
        if (early > TimeSpan.Zero)
        {
            Thread.Sleep(early);
        }
        var now = _watch.Elapsed;
        _next = (_next > now - (s_frame / 2) ? _next : now - (s_frame / 2)) + s_frame;
    }
}
