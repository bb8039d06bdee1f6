using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets the object's <see cref="FollowTransformController"/> work while its state lasts.</summary>
public class FollowTransformBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_SyncControllerOnActivate = true;

    [Authored]
    protected bool m_SyncControllerOnDeactivate = true;

    [Authored]
    protected bool m_EnableControllerOnActivate = true;

    [Authored]
    protected bool m_DisableControllerOnDeactivate = true;
}
