using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>The last leg of a treat: from the pup into the meter, where it is counted.</summary>
public class TreatToMeter : BaseTreatToMeter
{
    public bool IsSuperTreat => false;

    protected override TrailRenderer TrailRenderer => null;

    protected override ParticleEmitter TrailParticles => null;

    protected override Transform ToMove => null;

    protected override void OnTreatReachedMeter()
    {
    }

    protected override Camera GetMainCamera() => null;

    protected override Vector3 GetTreatTarget() => default;
}
