using System;
using System.Collections.Generic;
using Engine;
using Engine.Sound;

namespace ZARQ.WorldObjects;

/// <summary>Lets each treat sound a little higher than the one before, as long as they keep coming.</summary>
public static class TreatChime
{
    private const double SecondsOfPatience = 2.5;

    private static int s_step;
    private static double s_last = double.NegativeInfinity;

    /// <param name="scale">From low to high; at its end it stays there.</param>
    public static SoundClip Next(IReadOnlyList<SoundClip> scale)
    {
        s_step = Math.Abs(Clock.Now - s_last) > SecondsOfPatience ? 0 : s_step + 1;
        s_last = Clock.Now;
        return scale[Math.Min(s_step, scale.Count - 1)];
    }
}
