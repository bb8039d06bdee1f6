using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Destroys the object, or another one.</summary>
public class DestroyBehaviour : WorldObjectBehavior
{
    [Authored]
    protected SceneObject _toDestroy;

    [Authored]
    protected bool m_TriggerOnActivate = true;

    [Authored]
    protected bool _cleanUpWO;

    [Authored]
    protected bool _desroyWOAlso;
}
