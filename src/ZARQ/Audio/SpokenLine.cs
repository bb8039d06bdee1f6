using System.Collections.Generic;
using Engine.Frame;
using Engine.Sound;
using Roded.Audio.Voiceovers.Assets;

namespace ZARQ.Audio;

/// <summary>A line that remembers when it was last heard.</summary>
internal sealed class SpokenLine : Voiceover
{
    // On the mixer's clock, by name: each time it is heard it is another copy.
    private static readonly Dictionary<string, double> s_heard = [];

    public bool WasHeardWithin(float seconds) => s_heard.TryGetValue(ResourceName, out var heard) && Mixer.Clock - heard < seconds;

    public override void OnStarted()
    {
        base.OnStarted();
        s_heard[ResourceName] = Mixer.Clock;
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void ForgetAll() => s_heard.Clear();
}
