using Engine.Drawing;
using Engine.Numbers;

namespace ZARQ.Characters;

/// <summary>Lets water fly in an arc and come down just on its target.</summary>
internal static class WaterJet
{
    /// <summary>For an emitter that looks straight at the target.</summary>
    /// <param name="share">How much of the way the water gets.</param>
    /// <returns>Seconds until it lands; 0 for drops that stay where they are.</returns>
    public static float Aim(ParticleEmitter water, Vector3 target, float share = 1)
    {
        if (water.StartSpeed.X <= 0)
        {
            return 0;
        }
        var time = Vector3.Distance(water.Transform.Position, target) / water.StartSpeed.X;
        water.Lifetime = new Vector2(time * share, time * share);
        water.Push = Vector3.Up * (water.Lift * time * -0.5f);
        return time;
    }
}
