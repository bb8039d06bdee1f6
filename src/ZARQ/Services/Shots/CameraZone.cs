using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Engine.Physics;
using Roded.Cameras;
using ZARQ.Services;

namespace ZARQ.Zones;

/// <summary>
/// A piece of the world with a camera of its own, which shows the pup while it is in there. The camera service chooses among
/// the zones; it finds them by colliders on this very object.
/// </summary>
public class CameraZone : SceneComponent
{
    [Authored]
    private bool m_IsEnabled = true;

    /// <summary>The highest of several zones wins.</summary>
    [Authored]
    private int m_Priority;

    /// <summary>Whether the zone's camera moves below the camera service.</summary>
    [Authored]
    private bool _anchorToService = true;

    /// <summary>Whether the zone's camera shakes like the usual one.</summary>
    [Authored]
    private bool _setToDefaultImpulse = true;

    [Authored]
    private bool m_DoNotOverrideLookAtTransform;

    [Authored]
    private bool m_DoNotOverrideFollowTransform;

    [Authored]
    private VirtualCamera m_VirtualCamera;

    [Authored]
    private Collider m_Collider;

    [Authored]
    private List<Collider> m_AdditionalColliders = [];

    [Authored]
    private bool m_OverrideActiveCameraPriority;

    [Authored]
    private int m_OverridePriority = -1;

    /// <summary>Whether the zone's camera keeps its own angle on small screens.</summary>
    [Authored]
    private bool m_HasCustomFOV;

    private bool m_HasInitialized;
    private bool _hasImpulseListener;

    public bool IsEnabled => m_IsEnabled;

    /// <summary>Whether the zone's camera has been chosen. Only the camera service sets this.</summary>
    public bool IsInUse { get; set; }

    public int Priority => m_Priority;

    [AliveOrNull]
    public VirtualCamera VirtualCamera
    {
        get => m_VirtualCamera;
        set => m_VirtualCamera = value;
    }

    /// <summary>Whether the zone's camera gets a priority of its own among those that are switched on.</summary>
    public bool OverrideActiveCameraPriority => m_OverrideActiveCameraPriority;

    public int OverridePriority => m_OverridePriority;

    public bool HasCustomFOV => m_HasCustomFOV;

    /// <summary>Whether the zone's camera shakes when something hits the ground.</summary>
    public bool HasImpulseListener => _hasImpulseListener;

    protected bool HasInitialized => m_HasInitialized;

    /// <summary>Registers the zone with the camera service. If there is none yet, the zone tries again later.</summary>
    public virtual void Initialize()
    {
        if (m_HasInitialized || Locator.Get<SandboxCameraService>() is not { } cameras)
        {
            return;
        }
        if (_anchorToService && Alive(m_VirtualCamera))
        {
            m_VirtualCamera.Transform.SetParent(cameras.VirtualCamerasAnchor, keepWorldPose: true);
        }
        cameras.RegisterCameraZone(this);
        m_HasInitialized = true;
    }

    public virtual void SetEnabled(bool newValue)
    {
        m_IsEnabled = newValue;
        if (Alive(m_Collider))
        {
            m_Collider.ComponentEnabled = newValue;
        }
        foreach (var collider in m_AdditionalColliders)
        {
            if (Alive(collider))
            {
                collider.ComponentEnabled = newValue;
            }
        }
    }

    /// <summary>Sets what the zone's camera looks at. A camera that keeps several things in the picture takes it as the first of them.</summary>
    public void SetLookAtTarget(Transform target)
    {
        if (!Alive(m_VirtualCamera))
        {
            return;
        }
        if (m_VirtualCamera.Group.Count > 0)
        {
            m_VirtualCamera.Group[0].Target = target;
        }
        else if (!m_DoNotOverrideLookAtTransform)
        {
            m_VirtualCamera.LookAt = target;
        }
    }

    public void SetFollowAtTarget(Transform target)
    {
        if (Alive(m_VirtualCamera) && !m_DoNotOverrideFollowTransform)
        {
            m_VirtualCamera.Follow = target;
        }
    }

    /// <param name="defaultListener">The listener of the usual camera, to be copied.</param>
    public void TryAddImpulseListener(CameraImpulseListener defaultListener)
    {
        if (_hasImpulseListener || !Alive(m_VirtualCamera))
        {
            return;
        }
        var listener = m_VirtualCamera.GetComponent<CameraImpulseListener>() ?? m_VirtualCamera.AddComponent<CameraImpulseListener>();
        _hasImpulseListener = true;
        if (_setToDefaultImpulse && Alive(defaultListener))
        {
            listener.Gain = defaultListener.Gain;
        }
    }

    /// <summary>Whether the picture comes from the zone's camera, or is going over to it or from it.</summary>
    public bool IsCameraLive() => Alive(m_VirtualCamera) && m_VirtualCamera.IsLive;

    protected override void OnCreated()
    {
        base.OnCreated();
        Initialize();
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        Initialize();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Locator.Get<SandboxCameraService>()?.UnregisterCameraZone(this);
        if (Alive(m_VirtualCamera))
        {
            // The camera may have been moved below the service, and wouldn't go with the zone.
            Destroy(m_VirtualCamera.SceneObject);
        }
        m_VirtualCamera = null;
    }
}
