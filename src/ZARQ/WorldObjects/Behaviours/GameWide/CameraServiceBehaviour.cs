using Engine.Drawing;
using Engine.Objects;
using Roded.Cameras;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Switches the town's camera, and gives other cameras names by which they are found.</summary>
public class CameraServiceBehaviour : PassingChangeBehavior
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

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (m_ChangeMainCameraActiveStatus)
        {
            SetHeld(Locator.Get<SandboxCameraService>()?.MainCameraOff, !m_NewMainCameraActiveStatus);
        }
        if (_registerNewCamera)
        {
            CameraManager.Instance.RegisterCamera(_cameraKey, _newCamera, true);
        }
        if (_unregisterNewCamera)
        {
            CameraManager.Instance.UnregisterCamera(_cameraKey);
        }
    }
}
