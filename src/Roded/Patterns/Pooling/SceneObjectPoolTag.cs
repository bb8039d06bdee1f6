using Engine.Objects;

namespace Roded.Patterns.Pooling;

/// <summary>Lets a lent object find its way back.</summary>
public sealed class SceneObjectPoolTag : SceneComponent
{
    public SceneObjectPool Pool { get; set; }

    public void Release()
    {
        if (Alive(Pool))
        {
            Pool.Release(SceneObject);
        }
    }
}
