using Engine.Objects;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Shows its thing through a camera of its own while the state lasts. The next state may go on with it.</summary>
public class CameraZoneBehaviour : WorldObjectBehavior
{
    [Authored]
    protected CameraZone m_CameraZone;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        IfAlive(m_CameraZone)?.SwitchOn(this);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        IfAlive(m_CameraZone)?.SwitchOff(this);
    }
}
