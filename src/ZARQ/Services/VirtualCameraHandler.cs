using System;
using Engine.Drawing;
using Engine.Objects;
using Roded.Cameras;
using Roded.Types;
using ZARQ.Utilities;

namespace ZARQ.Services;

/// <summary>Lets a service change how a virtual camera sees: its lens, its place, how it trembles.</summary>
public class VirtualCameraHandler : SceneComponent, IDisposable
{
    [Authored]
    protected bool m_UpdateLocalSpaceOffset = true;

    public int ID => 0;

    public VirtualCameraLensOffset LensOffset => null;

    public VirtualCameraOffset CameraOffset => null;

    public CameraImpulseListener ImpulseListener => null;

    public void Initialize(VirtualCamera camera, Action<VirtualCameraHandler> onDestroyed)
    {
    }

    public void ApplyLocalSpaceOffset(Engine.Numbers.Vector3 worldSpaceRatio, MinMaxFloat limitsX, MinMaxFloat limitsY)
    {
    }

    public void Dispose()
    {
    }
}
