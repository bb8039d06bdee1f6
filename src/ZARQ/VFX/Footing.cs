/*
 * Casts a ray down whenever the parent has moved, puts this object just above the terrain it hits
 * and scales it by the parent's height. Without terrain in reach, the renderer stays off until a
 * later move finds some.
 */
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Worlds;

namespace ZARQ.VFX;

/// <summary>Keeps the shadow below wheels and paws on the ground. It shrinks when the character jumps or is lifted.</summary>
public sealed class Footing : SceneComponent
{
    // In metres.
    private const float Highest = 1.2f;
    /// <summary>
    /// The ray starts this far above the parent, so ground slightly higher than it is still found.
    /// </summary>
    private const float Below = 0.6f;
    private const float AboveGround = 0.05f;

    private Renderer _spot;
    private Vector3 _size;
    /// <summary>
    /// Null until the first frame, which therefore never skips the ray.
    /// </summary>
    private Vector3? _place;

    protected override void OnCreated() => (_spot, _size) = (GetComponent<Renderer>(), Transform.LocalScale);

    protected override void OnLateFrame()
    {
        var place = Transform.Parent.Position;
        if (_place is { } before && place.Equals(before))
        {
            return;
        }
        _place = place;
        var isNear = Queries.Ray(new Ray(place + Vector3.Up * Below, Vector3.Down), out var ground, Below + Highest, LayerConstants.LayerMasks.TERRAIN);
        _spot.ComponentEnabled = isNear;
        if (isNear)
        {
            Transform.Position = ground.Point + Vector3.Up * AboveGround;
            // At 0.3 above the ground it has 0.75 of its size, at 1.2 none; the clamp keeps it
            // from growing when the ground is higher.
            Transform.LocalScale = _size * Maths.Clamp01(1 - (place.Y - ground.Point.Y) / Highest);
        }
    }
}
