using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Switches to a camera, or away from it.</summary>
public class VirtualCameraPriorityBehaviour : WorldObjectTriggerBehaviour
{
    [Authored]
    protected VirtualCamera m_VirtualCamera;

    /// <summary>The camera with the highest is seen through.</summary>
    [Authored]
    protected int m_Priority;

    protected override void DoTrigger()
    {
        base.DoTrigger();
        IfAlive(m_VirtualCamera)?.Priority = m_Priority;
    }
}
