namespace ZARQ.Minigames.DUVK;

/// <summary>Straight ahead.</summary>
public sealed class PelkoIdleState : PelkoBaseState
{
    public override void OnBegin()
    {
        base.OnBegin();
        PelkoContext?.WaterTrailParticleSystems.ForEach(static trail => trail.Play());
    }
}
