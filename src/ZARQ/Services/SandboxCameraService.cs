using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Cameras;
using Roded.PostProcessing.Bloom;
using Roded.Types;
using ZARQ.Characters;
using ZARQ.PostProcess;
using ZARQ.Zones;

namespace ZARQ.Services;

/// <summary>The town's camera: it follows the pup that is played, zone by zone.</summary>
public class SandboxCameraService : BaseCameraService, ICharacterNotification
{
    public static readonly MinMaxFloat WORLD_SPACE_CAMERA_OFFSET_RATIO_LIMITS = new(-1, 1);
    public const float FOV_SMOOTH_DAMP_TIME = 0.2f;
    public const float MAX_FOV_OFFSET = 8;

    [Authored]
    protected CameraServiceData m_Data;

    /// <summary>For a pup on its own feet.</summary>
    [Authored]
    protected VirtualCamera m_PupGroundVirtualCamera;

    [Authored]
    protected VirtualCamera m_FTUXIntroFinalVirtualCamera;

    [Authored]
    protected Transform m_VirtualCamerasAnchor;

    [Authored]
    protected CameraImpulseListener _defaultImpulseListener;

    [Authored]
    protected Curve m_CameraStabCurve;

    [Authored]
    protected float m_CameraStabIntensity;

    [Authored]
    protected float m_CameraStabDuration;

    [Authored]
    protected BloomPostProcess _bloom;

    [Authored]
    protected PostProcessLayout _postProcessLayout;

    /// <summary>It looks ahead of a moving pup.</summary>
    public bool ApplyScreenOffset
    {
        set { }
    }

    /// <summary>Where the virtual cameras of zones stand.</summary>
    public Transform VirtualCamerasAnchor => m_VirtualCamerasAnchor;

    public void RegisterCameraZone(CameraZone zone)
    {
    }

    public void UnregisterCameraZone(CameraZone zone)
    {
    }

    public void UpdateSandboxCamera(float deltaTime)
    {
    }

    /// <summary>A short push upwards.</summary>
    public void TriggerCameraStab()
    {
    }

    /// <summary>Ends the way from one camera to the next at once.</summary>
    public void ResetBrain()
    {
    }

    public void PrioritiseFtuxIntroFinalVirtualCamera(bool enabled)
    {
    }

    public void SetBloomEnabled(bool enabled)
    {
    }

    public void SetBloomCameraCullingMask(int mask)
    {
    }

    public void RevertBloomCameraToDefaultCullingMask()
    {
    }

    public void SetupPostProcessProfile(bool enable, AssetReference profile)
    {
    }

    public virtual void OnCurrentCharacterChanged(Character character)
    {
    }
}
