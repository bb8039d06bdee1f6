using System;
using System.Linq;
using Engine.Drawing;
using Engine.Objects;
using Roded.Touches;

namespace Roded.Cameras;

/// <summary>Makes a scene's camera known by a name.</summary>
public sealed class ManagedCamera : SceneComponent
{
    public string CameraName = "";

    [Authored]
    private Camera _camera;

    protected override void OnCreated()
    {
        if (!Alive(_camera))
        {
            _camera = GetComponent<Camera>();
        }
        CameraManager.Instance?.RegisterCamera(CameraName, _camera, applyAspect: true);
    }

    protected override void OnDestroyed()
    {
        // The name may be another's, when a scene comes before the last one went.
        if (!CameraManager.IsInstanceNull && CameraManager.Instance.IsRegistered(CameraName, _camera))
        {
            CameraManager.Instance.UnregisterCamera(CameraName);
        }
    }
}

/// <summary>Lets a scene's camera see touches.</summary>
public sealed class CameraSetup : SceneComponent
{
    public bool AddToTouchManager;

    private Camera _camera;

    protected override void OnFirstFrame()
    {
        _camera = GetComponent<Camera>();
        if (AddToTouchManager && Alive(_camera))
        {
            TouchManager.Instance?.AddCamera(_camera);
        }
    }

    protected override void OnDestroyed()
    {
        if (AddToTouchManager && !TouchManager.IsInstanceNull)
        {
            TouchManager.Instance.RemoveCamera(_camera);
        }
    }
}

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
        if (orders.Length > 0)
        {
            _camera.Order = orders.Max() + 1;
        }
    }
}

/// <summary>Marks what is made for screens with a notch.</summary>
public sealed class iPhoneX : SceneComponent;
