using System;
using System.Threading;
using Engine.Sound;

namespace Benchmarks;

/// <summary>Takes the sound on a thread of its own, as a device does, so that no frame has to mix it.</summary>
internal sealed class Loudspeakers : IDisposable
{
    private readonly Thread _thread;

    public Loudspeakers()
    {
        Mixer.IsPulled = true;
        _thread = new Thread(Play) { IsBackground = true, Priority = ThreadPriority.AboveNormal };
        _thread.Start();
    }

    public void Dispose()
    {
        Mixer.IsPulled = false;
        _thread.Join();
    }

    private static void Play()
    {
        var sound = new float[Mixer.Frequency / 100 * 2];
        while (Mixer.IsPulled)
        {
            Mixer.Mix(sound);
            Thread.Sleep(10);
        }
    }
}
