/*
 * Switches one main camera zone and a list of others together, in one of two ways. Without
 * m_UseTrigger, the zones go on at activation and off at deactivation. With it, they change only
 * through TriggerBehavior, which activation and deactivation can call themselves. After such a
 * trigger, UpdateBehaviour can watch the main zone's camera and end the object's current state.
 */
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Switches on cameras of the object for pups in their zones, while its state lasts or when it is triggered.</summary>
public class WorldObjectCameraZoneBehaviour : WorldObjectBehavior
{
    /// <summary>The state alone changes nothing.</summary>
    [Authored]
    protected bool m_UseTrigger;

    [Authored]
    private bool _triggerOnActivate;

    [Authored]
    private bool _triggerOnDeactivate;

    /// <summary>
    /// Goes before m_DisableOnTrigger if both are set. With neither, a trigger is noted but
    /// switches no zone.
    /// </summary>
    [Authored]
    protected bool m_EnableOnTrigger;

    [Authored]
    protected bool m_DisableOnTrigger;

    /// <summary>As soon as the picture has gone over after a trigger.</summary>
    [Authored]
    protected bool m_EndStateOnCameraTransitionComplete;

    [Authored]
    protected CameraZone m_CameraZone;

    [Authored]
    private List<CameraZone> _otherCameraZones = [];

    private bool m_Triggered;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        IfAlive(m_CameraZone)?.Initialize();
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        // Waits while the picture is still blending. If there is no camera service or no brain,
        // that counts as not blending, and the check goes on.
        if (!m_EndStateOnCameraTransitionComplete || !m_UseTrigger || !m_Triggered || !Alive(m_CameraZone) || Locator.Get<SandboxCameraService>()?.CameraBrain is { IsBlending: true })
        {
            return;
        }
        var isLive = m_CameraZone.IsCameraLive();
        // After switching on, the camera must have become live; after switching off, it must no
        // longer be live. With neither flag set this is false, and the state isn't ended from
        // here.
        if (m_EnableOnTrigger ? isLive : m_DisableOnTrigger && !isLive)
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }

    public override void ActivateBehavior()
    {
        // Must come before the TriggerBehavior call below, which sets it again. Left set, a
        // trigger from an earlier activation could end the new state.
        m_Triggered = false;
        base.ActivateBehavior();
        if (!m_UseTrigger)
        {
            SetEnabled(true);
        }
        else if (_triggerOnActivate)
        {
            TriggerBehavior();
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (!m_UseTrigger)
        {
            SetEnabled(false);
        }
        else if (_triggerOnDeactivate)
        {
            TriggerBehavior();
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (!m_UseTrigger)
        {
            return;
        }
        m_Triggered = true;
        if (m_EnableOnTrigger || m_DisableOnTrigger)
        {
            SetEnabled(m_EnableOnTrigger);
        }
    }

    public void SetEnabled(bool enabled)
    {
        IfAlive(m_CameraZone)?.SetEnabled(enabled);
        _otherCameraZones.ForEach(zone => IfAlive(zone)?.SetEnabled(enabled));
    }
}
