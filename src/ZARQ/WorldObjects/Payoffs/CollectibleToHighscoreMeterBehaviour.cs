using Engine.Drawing;

namespace ZARQ.WorldObjects;

/// <summary>Lets what was collected fly to a meter. There is nothing to collect for one yet.</summary>
public class CollectibleToHighscoreMeterBehaviour : WorldObjectBehavior
{
    /// <summary>The trail of what flies now.</summary>
    public ParticleEmitter CurrentTrailParticles { get; set; }
}
