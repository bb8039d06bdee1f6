/*
 * On enabling, gives its camera an order one above the highest among the living registered
 * cameras, so orders 0, 2 and 5 lead to 6.
 */
using System.Linq;
using Engine.Drawing;
using Engine.Objects;

namespace Roded.Cameras;

/// <summary>Puts its camera's picture over those of all others.</summary>
public sealed class DepthModifier : SceneComponent
{
    [Authored]
    private Camera _camera;

    protected override void OnEnabled()
    {
        if (!Alive(_camera))
        {
            _camera = GetComponent<Camera>();
        }
        if (CameraManager.Instance is not { } manager)
        {
            return;
        }
        var orders = manager.RegisteredKeys.Select(name => manager[name]).Where(Alive).Select(static camera => camera.Order).ToArray();
        // Max throws on an empty array, so without registered cameras the order stays as it is.
        if (orders.Length > 0)
        {
            _camera.Order = orders.Max() + 1;
        }
    }
}
