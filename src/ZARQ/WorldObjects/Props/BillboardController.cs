using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Keeps a flat part of a thing turned to the camera.</summary>
public class BillboardController : WorldObjectBaseController
{
    [Authored]
    private Transform _toBillboard;

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (Alive(_toBillboard) && Locator.Get<SandboxCameraService>()?.MainCamera is { } camera)
        {
            _toBillboard.Forward = camera.Transform.Forward;
        }
    }
}
