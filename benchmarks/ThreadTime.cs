using System;
using System.Runtime.InteropServices;

namespace Benchmarks;

/// <summary>
/// How long a thread has really worked. On a machine that others use too, the time on the clock also counts what the system
/// gave to them.
/// </summary>
internal static partial class ThreadTime
{
    private const int ProcessClock = 2;
    private const int ThreadClock = 3;

    /// <summary>By the thread that asks.</summary>
    public static TimeSpan Worked => Read(ThreadClock);

    /// <summary>By all threads of this process together.</summary>
    public static TimeSpan WorkedByAll => Read(ProcessClock);

    private static TimeSpan Read(int clock)
        => GetTime(clock, out var time) == 0 ? TimeSpan.FromSeconds(time.Seconds) + TimeSpan.FromMicroseconds(time.Nanoseconds / 1e3) : throw new PlatformNotSupportedException();

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out Time time);

    private struct Time
    {
        public nint Seconds;
        public nint Nanoseconds;
    }
}
