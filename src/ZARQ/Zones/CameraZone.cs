using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Engine.Physics;

namespace ZARQ.Zones;

/// <summary>A piece of the world with a camera of its own, which shows the pup while it is in there.</summary>
public class CameraZone : SceneComponent
{
    [Authored]
    protected bool m_IsEnabled = true;

    [Authored]
    protected int m_Priority;

    /// <summary>Its camera goes to where the service keeps them.</summary>
    [Authored]
    protected bool _anchorToService = true;

    /// <summary>Its camera trembles like the usual one.</summary>
    [Authored]
    protected bool _setToDefaultImpulse = true;

    [Authored]
    protected bool m_DoNotOverrideLookAtTransform;

    [Authored]
    protected bool m_DoNotOverrideFollowTransform;

    [Authored]
    protected VirtualCamera m_VirtualCamera;

    /// <summary>What its camera keeps in the picture besides the pup, which comes first.</summary>
    [Authored]
    protected List<CameraTarget> m_TargetGroup = [];

    [Authored]
    protected Collider m_Collider;

    [Authored]
    protected List<Collider> m_AdditionalColliders = [];

    [Authored]
    protected bool m_OverrideActiveCameraPriority;

    [Authored]
    protected int m_OverridePriority = -1;

    /// <summary>Its camera keeps its own angle on small screens.</summary>
    [Authored]
    protected bool m_HasCustomFOV;

    public bool IsEnabled => m_IsEnabled;

    /// <summary>Its camera has been chosen. Only the camera service sets it.</summary>
    public bool IsInUse { get; set; }

    public int Priority => m_Priority;

    [AliveOrNull]
    public VirtualCamera VirtualCamera
    {
        get => m_VirtualCamera;
        set => m_VirtualCamera = value;
    }

    public bool OverrideActiveCameraPriority => m_OverrideActiveCameraPriority;

    public int OverridePriority => m_OverridePriority;

    public bool HasCustomFOV => m_HasCustomFOV;

    /// <summary>Its camera trembles when something shakes.</summary>
    public bool HasImpulseListener => false;

    public virtual void Initialize()
    {
    }

    public virtual void SetEnabled(bool newValue) => m_IsEnabled = newValue;

    public void SetLookAtTarget(Transform target)
    {
    }

    public void SetFollowAtTarget(Transform target)
    {
    }

    /// <param name="defaultCamera">The one whose trembling it takes over.</param>
    public void TryAddImpulseListener(VirtualCamera defaultCamera)
    {
    }

    public bool IsCameraLive() => Alive(m_VirtualCamera) && m_VirtualCamera.IsLive;
}
