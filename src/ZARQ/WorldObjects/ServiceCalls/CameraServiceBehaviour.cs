using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Switches the town's camera, and makes others known by a name.</summary>
public class CameraServiceBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_ChangeMainCameraActiveStatus;

    [Authored]
    protected bool m_NewMainCameraActiveStatus = true;

    [Authored]
    protected Camera _newCamera;

    [Authored]
    protected string _cameraKey = "";

    [Authored]
    protected bool _registerNewCamera;

    [Authored]
    protected bool _unregisterNewCamera;
}
