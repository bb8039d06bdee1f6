using Engine.Drawing;
using Engine.Objects;
using Roded.Audio;
using Roded.Pausing;
using ZARQ.Audio;
using ZARQ.Zones;

namespace ZARQ.Services;

/// <summary>Owns the camera of a game scene, and decides which way it looks.</summary>
public abstract class BaseCameraService : SerializedService, IPausable
{
    public const int NO_PRIORITY = 0;
    public const int CURRENT_CAM_PRIORITY = 10;
    public const int CURRENT_SPECIAL_CAM_PRIORITY = 20;
    public const int ACTIVE_AUDIO_LISTENER_HANDER_PRIORITY = 4;
    public const int DEFAULT_AUDIO_LISTENER_HANDER_PRIORITY = 1;

    [Authored]
    protected Camera m_MainCamera;

    [Authored]
    protected CameraBrain m_CameraBrain;

    [Authored]
    protected VirtualCamera m_DefaultVirtualCamera;

    /// <summary>How much nearer everything is on a small screen.</summary>
    [Authored]
    protected float m_IPhoneZoom = 1.15f;

    [Authored]
    protected AudioListenerHandler m_AudioListenerHandler;

    [Authored]
    protected CameraImpulse m_CameraShake;

    protected VirtualCamera m_CurrentDefaultVirtualCamera;

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.Camera;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.Camera;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.Camera;

    [AliveOrNull]
    public Camera MainCamera => IfAlive(m_MainCamera);

    [AliveOrNull]
    public CameraBrain CameraBrain => IfAlive(m_CameraBrain);

    public void TurnOnMainCamera()
    {
    }

    public void TurnOffMainCamera()
    {
    }

    public virtual void OnPause()
    {
    }

    public virtual void OnResume()
    {
    }

    public virtual void TriggerCameraShake()
    {
    }

    /// <summary>Once with another push than its own.</summary>
    public void TriggerCameraShake(ImpulseDefinition impulse)
    {
    }

    public virtual void SetVirtualCameraActive(CameraZone zone, bool active)
    {
    }

    /// <param name="priority">-1 for the usual one.</param>
    public virtual void SetVirtualCameraActive(VirtualCamera camera, bool active, int priority = -1, bool hasCustomFOV = false)
    {
    }

    /// <summary>Whether one hears from where the camera stands.</summary>
    public void ActivateAudioListener(bool activate)
    {
    }

    /// <summary>Those of the cameras on screen: one, or two on the way from one to the other. Valid until the next call; some may be null.</summary>
    public VirtualCameraHandler[] GetCurrentCameraHandlers() => [];
}
