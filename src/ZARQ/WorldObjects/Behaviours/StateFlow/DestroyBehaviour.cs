using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Destroys the object, or another one.</summary>
public class DestroyBehaviour : SelfTriggeringBehavior
{
    [Authored]
    protected SceneObject _toDestroy;

    [Authored]
    protected bool _cleanUpWO;

    [Authored]
    protected bool _desroyWOAlso;

    public DestroyBehaviour() => m_TriggerOnActivate = true;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        var worldObject = CurrentWorldObject;
        _toDestroy = IfAlive(_toDestroy) ?? IfAlive(worldObject)?.SceneObject;
        if (_cleanUpWO)
        {
            IfAlive(worldObject)?.Dispose();
        }
        if (_desroyWOAlso && Alive(worldObject) && !ReferenceEquals(_toDestroy, worldObject.SceneObject))
        {
            Destroy(worldObject.SceneObject);
        }
        Destroy(_toDestroy);
    }
}
