using System;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Lets a found thing fly into the display, where it counts.</summary>
public abstract class BaseCollectibleToUIBehaviour : BaseTreatToMeter
{
    [Authored]
    protected float m_CollectibleToUIScale = 30;

    [Authored]
    protected TrailRenderer m_TrailRenderer;

    [Authored]
    protected ParticleEmitter m_TrailParticles;

    [Authored]
    protected Transform m_ToMove;

    /// <summary>Sees it, when it isn't the town's usual one.</summary>
    [Authored]
    protected Camera m_OverrideCamera;

    [Authored]
    protected bool m_HideToMoveOnMeter;

    /// <summary>Whether the thing returns to its place, and can be found again.</summary>
    [Authored]
    protected bool _resetToMoveOnMeter;

    [Authored]
    protected bool _endStateOnMeterReached = true;

    private Action<BaseCollectibleToUIBehaviour> m_OnCollected;
    private Vector3 _originalToMovePosition;
    private Quaternion _originalToMoveRotation;
    private Vector3 _originalToMoveScale;
    private (SceneObject Part, int Layer)[] _originalToMoveLayer = [];

    /// <summary>The collectible takes off to the meter.</summary>
    public event Action<BaseCollectibleToUIBehaviour> OnCollected { add => Handlers.AddOnce(ref m_OnCollected, value); remove => m_OnCollected -= value; }

    /// <summary>Shown from the start of the flight on.</summary>
    public ParticleEmitter CurrentTrailParticles
    {
        set
        {
            m_TrailParticles = value;
            IfAlive(value)?.SceneObject.SetActive(false);
        }
    }

    protected override TrailRenderer TrailRenderer => IfAlive(m_TrailRenderer);

    protected override ParticleEmitter TrailParticles => IfAlive(m_TrailParticles);

    protected override Transform ToMove => IfAlive(m_ToMove);

    protected override float WorldToUIScale => m_CollectibleToUIScale;

    public override void TriggerBehavior()
    {
        if (_resetToMoveOnMeter && Alive(m_ToMove))
        {
            (_originalToMovePosition, _originalToMoveRotation, _originalToMoveScale) = (m_ToMove.Position, m_ToMove.Rotation, m_ToMove.LocalScale);
            _originalToMoveLayer = [.. m_ToMove.SceneObject.GetComponentsInChildren<Transform>(includeInactive: true).Select(static part => (part.SceneObject, part.SceneObject.Layer))];
        }
        base.TriggerBehavior();
        Guard.Raise(m_OnCollected, this);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (m_CurrentPath is not null && _resetToMoveOnMeter)
        {
            // Broken off on its way, it would stay in the display.
            EndFlight();
        }
    }

    protected override void OnTreatReachedMeter()
    {
        if (Alive(m_ToMove) && m_HideToMoveOnMeter)
        {
            m_ToMove.SceneObject.SetActive(false);
        }
        EndFlight();
        if (_endStateOnMeterReached)
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }

    protected override Camera GetMainCamera() => IfAlive(m_OverrideCamera) ?? Locator.Get<SandboxCameraService>()?.MainCamera;

    private void EndFlight()
    {
        if (Alive(m_ToMove) && _resetToMoveOnMeter)
        {
            (m_ToMove.Position, m_ToMove.Rotation, m_ToMove.LocalScale) = (_originalToMovePosition, _originalToMoveRotation, _originalToMoveScale);
            foreach (var (part, layer) in _originalToMoveLayer)
            {
                IfAlive(part)?.Layer = layer;
            }
        }
        m_CurrentPath?.Dispose();
        m_CurrentPath = null;
    }
}
