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

    private FollowTransformController m_Controller;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_Controller = CurrentWorldObject?.GetController<FollowTransformController>();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        Switch(m_SyncControllerOnActivate, m_EnableControllerOnActivate, isEnabled: true);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        Switch(m_SyncControllerOnDeactivate, m_DisableControllerOnDeactivate, isEnabled: false);
    }

    private void Switch(bool isSyncing, bool isSwitching, bool isEnabled)
    {
        if (!Alive(m_Controller))
        {
            return;
        }
        if (isSyncing)
        {
            m_Controller.ForceSync();
        }
        if (isSwitching)
        {
            m_Controller.IsEnabled = isEnabled;
        }
    }
}
