using Engine.Drawing;

namespace Engine.Motion;

/// <summary>A while in which particles are sent out; the last ones end in peace.</summary>
public sealed class ParticleClip : TimelineClip
{
    protected internal override TimelineBehaviour CreateBehaviour(TimelinePlayer player) => new Part();

    private sealed class Part : TimelineBehaviour
    {
        protected internal override void OnStarted() => GetBound<ParticleEmitter>()?.Play();

        protected internal override void OnStopped() => GetBound<ParticleEmitter>()?.Stop();
    }
}

/// <summary>Starts and stops an emitter and those below it.</summary>
public sealed class ParticleTrack : TimelineTrack<ParticleClip>;
