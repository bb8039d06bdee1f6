using Engine.Objects;
using ZARQ.Services;
using ZARQ.Worlds;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Starts the object anew when the player goes to another area.</summary>
public class RestartOnLocationChangeBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_SetStateOnLocationChange;

    /// <summary>The object starts anew; otherwise only its current state ends.</summary>
    [Authored]
    protected bool m_RestartOnLocationChange = true;

    [Authored]
    protected WorldObjectState m_StateToSet;

    [Authored]
    protected bool m_DontTriggerIfWithinZone;

    private Location m_CurrentLocation;
    private bool m_CharacterInZone;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_CharacterInZone = false;
        if (Locator.Get<SandboxAreaService>() is { } areas)
        {
            m_CurrentLocation = areas.CurrentLocation;
            areas.CurrentAreaChanged += OnCurrentAreaChanged;
            AtEnd(() => areas.CurrentAreaChanged -= OnCurrentAreaChanged);
        }
    }

    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        base.OnZoneUpdate(caster);
        m_CharacterInZone = true;
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        m_CharacterInZone = false;
    }

    public override void OnZoneCancelled(ZoneDetectionCasterController caster)
    {
        base.OnZoneCancelled(caster);
        m_CharacterInZone = false;
    }

    private void OnCurrentAreaChanged(Location oldLocation, Location newLocation)
    {
        if ((m_DontTriggerIfWithinZone && m_CharacterInZone) || newLocation == m_CurrentLocation)
        {
            return;
        }
        if (m_SetStateOnLocationChange && Alive(m_StateToSet))
        {
            IfAlive(m_Context)?.SetState(m_StateToSet);
        }
        else if (m_RestartOnLocationChange)
        {
            CurrentWorldObject?.ForceRestartContext();
        }
        else
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}
