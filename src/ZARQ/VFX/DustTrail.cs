using Engine;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.VFX;

/// <summary>Whirls up dust, the more the faster it is moved, while it is near the ground.</summary>
public sealed class DustTrail : SceneComponent
{
    /// <summary>Particles for each metre.</summary>
    [Authored]
    private float _density = 4;

    /// <summary>Slower than this there is none.</summary>
    [Authored]
    private float _from = 1.5f;

    // In metres a second: a faster movement was a jump to another place, and raises no dust.
    private const float FASTEST = 40;

    private ParticleEmitter _dust;
    private Vector3 _before;

    protected override void OnCreated()
    {
        _dust = GetComponent<ParticleEmitter>();
        _before = Transform.Position;
    }

    protected override void OnFrame()
    {
        if (Clock.Delta > 0)
        {
            var speed = Vector3.Distance(Transform.Position, _before) / Clock.Delta;
            _dust.Rate = speed > _from && speed < FASTEST && Transform.Position.Y < 0.5f ? speed * _density : 0;
        }
        _before = Transform.Position;
    }
}
