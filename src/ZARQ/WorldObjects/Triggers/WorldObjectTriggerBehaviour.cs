using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Which devices something is for.</summary>
public enum TriggerDevices
{
    All = 0,
    LowEndOnly = 1,
    HighEndOnly = 2,
}

/// <summary>
/// When this happens, do that: waits for one of the things that can happen to a world object and triggers other behaviours.
/// Derived classes do something else instead, under the same conditions.
/// </summary>
public class WorldObjectTriggerBehaviour : WorldObjectBehavior, ICharacterNotification
{
    [Authored]
    protected List<WorldObjectBehavior> m_BehaviorsToTrigger = [];

    /// <summary>Another screen comes over the town.</summary>
    [Authored]
    protected bool m_TriggerOnFocusLost;

    [Authored]
    protected bool m_TriggerOnFocusGain;

    [Authored]
    protected bool m_TriggerOnCollision = true;

    [Authored]
    protected bool m_TriggerOnZoneEnter = true;

    [Authored]
    protected bool m_TriggerOnZoneExit;

    [Authored]
    protected bool m_TriggerOnZoneUpdate;

    /// <summary>Its state begins.</summary>
    [Authored]
    protected bool m_TriggerOnActivate;

    [Authored]
    protected bool m_TriggerOnDeactivate;

    [Authored]
    protected bool m_TriggerOnCameraVisible;

    [Authored]
    protected bool m_TriggerOnCameraHidden;

    [Authored]
    protected bool m_TriggerOnCharacterChanged;

    public TriggerDevices TriggerOnDevice;

    /// <summary>Zones and collisions count only for the pup that is played.</summary>
    [Authored]
    protected bool m_TriggerOnlyForCurrentCharacter = true;

    [Authored]
    protected bool m_TriggerOnce = true;

    /// <summary>Once in each run of the game, remembered by the id.</summary>
    [Authored]
    protected bool m_TriggerOncePerSession;

    [Authored]
    protected string m_PerSessionTriggerId = "";

    [Authored]
    protected WorldObjectTriggerBehaviour m_PerSessionFallback;

    [Authored]
    protected bool m_ProcessBehaviourOnTrigger;

    [Authored]
    protected bool m_EndStateOnTrigger;

    /// <summary>Goes there instead of ending the state.</summary>
    [Authored]
    protected WorldObjectState m_NextStateOverride;

    [Authored]
    protected bool _triggerIfCorrectPickup;

    [Authored]
    protected WorldObjectPickupBehaviour.ePickupType _pickupType;

    [Authored]
    protected bool _triggerIfNotInZone;

    [Authored]
    protected bool _triggerIfInZone;

    /// <summary>Which part must be bumped into; below 0 any.</summary>
    [Authored]
    protected int _castRecieverIndex = -1;

    [Authored]
    protected bool _triggerOnlyInFocus;

    public virtual void OnCurrentCharacterChanged(Character newCharacter)
    {
    }

    /// <summary>What it does when everything fits.</summary>
    protected virtual void DoTrigger()
    {
    }

    protected void TryTriggerStateEnd()
    {
    }

    protected void OnZoneExit(ZoneDetectionCasterController caster)
    {
    }
}
