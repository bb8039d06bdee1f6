using Engine.Numbers;
using Engine.Objects;

namespace Engine.Physics;

/// <summary>The base of spheres and capsules, which have a middle and a radius.</summary>
public abstract class RoundCollider : Collider
{
    private Vector3 _center;
    private float _radius = 0.5f;

    [Authored]
    public Vector3 Center
    {
        get => _center;
        set
        {
            _center = value;
            MarkChanged();
        }
    }

    [Authored]
    public float Radius
    {
        get => _radius;
        set
        {
            _radius = value;
            MarkChanged();
        }
    }
}
