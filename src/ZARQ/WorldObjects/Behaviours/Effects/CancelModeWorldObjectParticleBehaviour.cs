/*
 * Clears those of the listed emitters that are still alive with particles, and goes on to the base
 * class's trigger only if there was at least one.
 */
using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Stops particles, and plays others instead if there were any.</summary>
public class CancelModeWorldObjectParticleBehaviour : WorldObjectParticleBehaviour
{
    [Authored]
    private List<ParticleEmitter> _previousParticlesToCancel = [];

    protected override void DoTrigger()
    {
        // Made into an array before anything is stopped, because a stopped and cleared emitter
        // might no longer pass the test when they are counted below.
        var playing = _previousParticlesToCancel.Where(static particles => Alive(particles) && particles.IsAlive).ToArray();
        foreach (var particles in playing)
        {
            particles.Stop(clear: true);
        }
        if (playing.Length > 0)
        {
            base.DoTrigger();
        }
    }
}
