using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Roded.Extensions;
using Roded.Flow;
using Roded.Patterns;
using Roded.Pausing;
using ZARQ.Audio;
using ZARQ.Cameras;
using ZARQ.Hardware;
using ZARQ.Zones;

namespace ZARQ.Services;

/// <summary>Owns the camera of a game scene, and decides which way it looks: the virtual camera of the highest priority wins.</summary>
public abstract class BaseCameraService : SerializedService, IPausable
{
    public const int NO_PRIORITY = 0;
    public const int CURRENT_CAM_PRIORITY = 10;
    public const int CURRENT_SHOT_PRIORITY = 15;
    public const int ACTIVE_AUDIO_LISTENER_HANDER_PRIORITY = 4;
    public const int DEFAULT_AUDIO_LISTENER_HANDER_PRIORITY = 1;

    [Authored]
    protected Camera m_MainCamera;

    [Authored]
    protected CameraBrain m_CameraBrain;

    [Authored]
    protected VirtualCamera m_DefaultVirtualCamera;

    /// <summary>How much nearer cameras look on a small screen.</summary>
    [Authored]
    protected float m_IPhoneZoom = 1.15f;

    [Authored]
    protected AudioListenerHandler m_AudioListenerHandler;

    [Authored]
    protected CameraImpulse m_CameraShake;

    protected VirtualCamera m_CurrentDefaultVirtualCamera;

    private readonly Dictionary<int, VirtualCameraHandler> m_VirtualCameraHandlers = [];
    private readonly HashSet<VirtualCamera> m_ZoomedVirtualCameras = [];
    private readonly VirtualCameraHandler[] m_ActiveCameraHandlers = new VirtualCameraHandler[1];
    private readonly VirtualCameraHandler[] m_ActiveBlendingCameraHandlers = new VirtualCameraHandler[2];
    private bool m_IsIPhone;
    private PausableComponent m_PausableComponent;

    protected BaseCameraService() => MainCameraOff = new Holds(ShowMainCamera);

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.Camera;

    [AliveOrNull]
    public Camera MainCamera => IfAlive(m_MainCamera);

    [AliveOrNull]
    public CameraBrain CameraBrain => IfAlive(m_CameraBrain);

    /// <summary>The main camera is off while anybody holds this, such as a film with a camera of its own.</summary>
    public Holds MainCameraOff { get; }

    /// <summary>One for each virtual camera that has been on screen.</summary>
    protected Dictionary<int, VirtualCameraHandler>.ValueCollection KnownCameraHandlers => m_VirtualCameraHandlers.Values;

    public override void Initialize()
    {
        base.Initialize();
        m_CurrentDefaultVirtualCamera = m_DefaultVirtualCamera;
        m_IsIPhone = !ZARQHardwareManager.IsTablet;
        SetIPhoneZoom(m_CurrentDefaultVirtualCamera);
        m_PausableComponent = new PausableComponent(this);
        m_CameraBrain.Activated -= OnActivateNewVirtualCamera;
        m_CameraBrain.Activated += OnActivateNewVirtualCamera;
    }

    public override void Dispose()
    {
        base.Dispose();
        if (Alive(m_CameraBrain))
        {
            m_CameraBrain.Activated -= OnActivateNewVirtualCamera;
        }
        m_ZoomedVirtualCameras.Clear();
        m_PausableComponent?.Unregister();
        m_PausableComponent = null;
        foreach (var handler in m_VirtualCameraHandlers.Values)
        {
            handler.Dispose();
        }
        m_VirtualCameraHandlers.Clear();
    }

    /// <summary>Gives back what <see cref="TurnOffMainCamera"/> has taken. The camera stays off while others hold it.</summary>
    public void TurnOnMainCamera() => MainCameraOff.GiveBack(this);

    /// <summary>Keeps the camera off until <see cref="TurnOnMainCamera"/>.</summary>
    public void TurnOffMainCamera() => MainCameraOff.Take(this);

    public virtual void OnPause() => CameraBrain.DeltaOverride = 0;

    public virtual void OnResume() => CameraBrain.DeltaOverride = -1;

    public virtual void TriggerCameraShake() => IfAlive(m_CameraShake)?.Generate();

    /// <summary>Shakes the camera once with this impulse instead of its own.</summary>
    public void TriggerCameraShake(ImpulseDefinition impulse)
    {
        if (Alive(m_CameraShake))
        {
            var own = m_CameraShake.Definition;
            m_CameraShake.Definition = impulse;
            TriggerCameraShake();
            m_CameraShake.Definition = own;
        }
    }

    public virtual void SetVirtualCameraActive(CameraZone zone, bool active)
    {
        if (Alive(zone) && Alive(zone.VirtualCamera))
        {
            SetVirtualCameraActive(zone.VirtualCamera, active, zone.OverrideActiveCameraPriority ? zone.OverridePriority : -1, zone.HasCustomFOV);
        }
    }

    /// <param name="priority">-1 for the camera's usual priority.</param>
    public virtual void SetVirtualCameraActive(VirtualCamera camera, bool active, int priority = -1, bool hasCustomFOV = false)
    {
        if (!Alive(camera))
        {
            return;
        }
        camera.Priority = !active ? NO_PRIORITY : priority == -1 ? CURRENT_CAM_PRIORITY : priority;
        if (active && !hasCustomFOV)
        {
            SetIPhoneZoom(camera);
        }
    }

    /// <summary>Whether sounds are heard from where the camera stands.</summary>
    public void ActivateAudioListener(bool activate)
    {
        if (Alive(m_AudioListenerHandler))
        {
            m_AudioListenerHandler.Priority = activate ? ACTIVE_AUDIO_LISTENER_HANDER_PRIORITY : DEFAULT_AUDIO_LISTENER_HANDER_PRIORITY;
            AudioListenerManager.Refresh(m_AudioListenerHandler);
        }
    }

    /// <summary>The handlers of the virtual cameras on screen: one, or two while the picture goes over from one to the other. Valid until the next call; some may be null.</summary>
    public VirtualCameraHandler[] GetCurrentCameraHandlers()
    {
        if (m_CameraBrain.IsBlending)
        {
            (m_ActiveBlendingCameraHandlers[0], m_ActiveBlendingCameraHandlers[1]) = (HandlerOf(m_CameraBrain.Leaving), HandlerOf(m_CameraBrain.Live));
            return m_ActiveBlendingCameraHandlers;
        }
        m_ActiveCameraHandlers[0] = HandlerOf(m_CameraBrain.Live);
        return m_ActiveCameraHandlers;
    }

    protected void SetCurrentDefaultCamera(VirtualCamera camera)
    {
        SetVirtualCameraActive(m_CurrentDefaultVirtualCamera, false);
        m_CurrentDefaultVirtualCamera = camera;
        SetVirtualCameraActive(camera, true);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!FlowManager.IsInstanceNull)
        {
            // The view turns the camera on when its game begins.
            TurnOffMainCamera();
            m_CameraBrain.ComponentEnabled = false;
        }
    }

    private void ShowMainCamera()
    {
        var isOn = !MainCameraOff.IsHeld;
        IfAlive(m_MainCamera)?.ComponentEnabled = isOn;
        if (isOn)
        {
            IfAlive(m_CameraBrain)?.ComponentEnabled = true;
        }
    }

    [AliveOrNull]
    private VirtualCameraHandler HandlerOf(VirtualCamera camera) => Alive(camera) ? m_VirtualCameraHandlers.GetValueOrDefault(camera.InstanceId) : null;

    private void OnActivateNewVirtualCamera(VirtualCamera camera, VirtualCamera before)
    {
        Remember(camera);
        Remember(before);
    }

    private void Remember(VirtualCamera camera)
    {
        if (Alive(camera) && !m_VirtualCameraHandlers.ContainsKey(camera.InstanceId))
        {
            var handler = camera.SceneObject.GetOrAddComponent<VirtualCameraHandler>();
            handler.Initialize(camera, gone => m_VirtualCameraHandlers.Remove(gone.ID));
            m_VirtualCameraHandlers[camera.InstanceId] = handler;
        }
    }

    private void SetIPhoneZoom(VirtualCamera camera)
    {
        if (!m_IsIPhone || !Alive(camera) || !m_ZoomedVirtualCameras.Add(camera))
        {
            return;
        }
        camera.FieldOfView /= m_IPhoneZoom;
        // What holds for a mixing camera holds for the cameras that it mixes.
        foreach (var mixed in camera.GetComponent<MixingCamera>()?.Cameras ?? [])
        {
            SetIPhoneZoom(mixed);
        }
    }
}
