namespace ZARQ.WorldObjects;

/// <summary>Fastens the pup's line, and from then on the camera looks at what is on it.</summary>
public abstract class WatchedAttachBehaviour : WorldObjectAttachBehaviour
{
    protected override void OnAttachCompleted()
    {
        // The base leaves the state, and with it the controller may change.
        var controller = m_WorldObjectInteractionController;
        base.OnAttachCompleted();
        IfAlive(controller)?.SetCameraZoneEnable(true);
    }
}
