using System;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Cameras;
using Roded.Extensions;
using Roded.Types;
using ZARQ.Cameras;
using ZARQ.Utilities;

namespace ZARQ.Services;

/// <summary>Lets a camera service change how a virtual camera sees: its lens, its place, where in the picture things stand.</summary>
public sealed class VirtualCameraHandler : SceneComponent, IDisposable
{
    /// <summary>Whether the pup moves in the picture, so that more is seen of where it goes.</summary>
    [Authored]
    private bool m_UpdateLocalSpaceOffset = true;

    private VirtualCamera m_VirtualCamera;
    private Vector2 m_InitialScreenPlace;
    private Action<VirtualCameraHandler> m_OnDestroyed;

    /// <summary>The id of the virtual camera.</summary>
    public int ID { get; private set; }

    public VirtualCameraLensOffset LensOffset { get; private set; }

    public VirtualCameraOffset CameraOffset { get; private set; }

    /// <summary>For who wants this camera to tremble more or less than others. Null where it does as all do.</summary>
    [AliveOrNull]
    public CameraImpulseListener ImpulseListener => GetComponent<CameraImpulseListener>();

    public void Initialize(VirtualCamera camera, Action<VirtualCameraHandler> onDestroyed)
    {
        (m_VirtualCamera, m_OnDestroyed, ID) = (camera, onDestroyed, camera.InstanceId);
        m_InitialScreenPlace = camera.ScreenPlace;
        LensOffset = camera.SceneObject.GetOrAddComponent<VirtualCameraLensOffset>();
        CameraOffset = camera.SceneObject.GetOrAddComponent<VirtualCameraOffset>();
    }

    /// <param name="worldSpaceRatio">Where the pup is going, -1 to 1 along the world's directions.</param>
    public void ApplyLocalSpaceOffset(Vector3 worldSpaceRatio, MinMaxFloat limitsX, MinMaxFloat limitsY)
    {
        if (!m_UpdateLocalSpaceOffset || !Alive(m_VirtualCamera))
        {
            return;
        }
        var (min, max) = SandboxCameraService.WORLD_SPACE_CAMERA_OFFSET_RATIO_LIMITS;
        var way = m_VirtualCamera.Pose.Rotation.Inverse * worldSpaceRatio;
        // Heights in the picture grow upwards; the limits are meant downwards.
        m_VirtualCamera.ScreenPlace = m_InitialScreenPlace + new Vector2(limitsX.Lerp(Maths.InverseLerp(min, max, -way.X)), -limitsY.Lerp(Maths.InverseLerp(min, max, way.Y)));
    }

    public void Dispose()
    {
        m_OnDestroyed = null;
        m_VirtualCamera = null;
        (LensOffset, CameraOffset) = (null, null);
    }

    protected override void OnDestroyed()
    {
        m_OnDestroyed?.Invoke(this);
        Dispose();
    }
}
