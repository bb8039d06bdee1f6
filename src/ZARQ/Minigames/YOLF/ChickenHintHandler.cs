using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using ZARQ.Characters;
using ZARQ.NPC;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Zones;

namespace ZARQ.Minigames.YOLF;

/// <summary>Leads a player who hasn't been near a hen for a while to the nearest one, with dots, and with a word again and again.</summary>
public sealed class ChickenHintHandler : SceneComponent, IDisposable
{
    private const string NearHint = "YOLF_DORVO_HINT_A";
    private const string FarHint = "YOLF_DORVO_HINT_B";

    /// <summary>Seconds until the next word while a hint is shown.</summary>
    private const float RemindsAfter = 15;

    /// <summary>Seconds until the first hint.</summary>
    [Authored]
    private float m_InitialHintFrequency = 30;

    /// <summary>Seconds between the others.</summary>
    [Authored]
    private float m_HintFrequency = 15;

    /// <summary>The mark above the hen.</summary>
    [Authored, Needed]
    private TimelinePlayer m_TargetHintTimeline;

    /// <summary>The size of the dots and of the gaps between them.</summary>
    [Authored]
    private float m_HintSizePercent = 0.4f;

    /// <summary>Beyond it a hen is far away.</summary>
    [Authored, Needed]
    private Transform m_AreaCenter;

    [Authored]
    private AssetReference _radarPathReference = new() { Key = "RadarWaypoint" };

    private readonly ManualUpdateTimer m_HintTimer = new(0) { IsHandlingPauseManager = true };
    private readonly List<Vector3> m_NavMeshPath = [];
    private List<Vector3> m_WaypointPositions = [];
    private float m_TimerDuration;
    private ChickenBehaviour m_CurrentHintChicken;
    private bool m_SaysFar;
    private Character m_Character;
    private RadarPath m_HintRadarPath;

    [AliveOrNull]
    private ZoneDetectionCasterController Zones => IfAlive(m_Character)?.GetCharacterController<ZoneDetectionCasterController>();

    public void Initialize()
    {
        m_HintTimer.OnDone = TryTriggerHint;
        m_TimerDuration = m_InitialHintFrequency;
        m_Character = Locator.Get<CharacterService>()?.CurrentCharacter;
        Zones?.OnZonesEntered += OnReceiverEnterCharacterRadius;
        m_HintTimer.Start(m_TimerDuration);
        m_HintRadarPath = new RadarPath { WaypointSize = m_HintSizePercent };
        m_HintRadarPath.Initialize(Transform, _radarPathReference);
        m_TargetHintTimeline.SceneObject.SetActive(false);
    }

    public void UpdateHandler(float deltaTime)
    {
        m_HintTimer.UpdateTimer(deltaTime);
        if (!Alive(m_CurrentHintChicken))
        {
            return;
        }
        if (!m_CurrentHintChicken.IsInMeadow)
        {
            // The hen has gone home by herself.
            HideHint();
            return;
        }
        UpdateHint();
        m_HintRadarPath.UpdateRadarPath(deltaTime);
        TimelineUtility.AdvanceTimeline(m_TargetHintTimeline, deltaTime, loop: true);
    }

    /// <summary>A hen has been saved: there is time again.</summary>
    public void RestartTimer()
    {
        if (!Alive(m_CurrentHintChicken))
        {
            m_HintTimer.Start(m_TimerDuration);
        }
    }

    /// <summary>There is nobody left to look for.</summary>
    public void Stop()
    {
        HideHint();
        m_HintTimer.Stop();
    }

    public void Dispose()
    {
        m_HintTimer.Stop();
        m_HintTimer.OnDone = null;
        Zones?.OnZonesEntered -= OnReceiverEnterCharacterRadius;
        m_CurrentHintChicken = null;
        m_HintRadarPath?.HideWaypoints();
        m_HintRadarPath?.Dispose();
        m_HintRadarPath = null;
    }

    private void TryTriggerHint()
    {
        if (Alive(m_CurrentHintChicken))
        {
            Say(!m_SaysFar);
        }
        else if (CanTriggerHint() && GetClosestChicken() is { } chicken)
        {
            TriggerHint(chicken);
        }
        else
        {
            m_HintTimer.Start(m_TimerDuration);
        }
    }

    // No hint while the player drives hens.
    private bool CanTriggerHint()
    {
        foreach (var zone in Zones?.CurrentDetectedZones ?? [])
        {
            if (ChickenBehaviour.In(zone) is not null)
            {
                return false;
            }
        }
        return true;
    }

    private void TriggerHint(ChickenBehaviour chicken)
    {
        m_TimerDuration = m_HintFrequency;
        m_CurrentHintChicken = chicken;
        m_TargetHintTimeline.SceneObject.SetActive(true);
        m_TargetHintTimeline.Play();
        UpdateHint();
        Say(isFar: chicken.CurrentWorldObject.Transform.Position.Z > m_AreaCenter.Position.Z);
    }

    private void Say(bool isFar)
    {
        m_SaysFar = isFar;
        VOController.PlayVoiceOver(isFar ? FarHint : NearHint);
        m_HintTimer.Start(RemindsAfter);
    }

    [AliveOrNull]
    private ChickenBehaviour GetClosestChicken()
    {
        var (closest, shortest) = (default(ChickenBehaviour), float.PositiveInfinity);
        foreach (var worldObject in Locator.Get<WorldObjectService>()?.WorldObjects ?? [])
        {
            if (!Alive(worldObject) || !worldObject.SceneObject.ActiveInHierarchy || !Alive(m_Character))
            {
                continue;
            }
            var distance = (worldObject.Transform.Position - m_Character.Transform.Position).LengthSquared;
            if (distance < shortest && worldObject.Context?.GetActiveBehaviour<ChickenBehaviour>() is { } chicken)
            {
                (closest, shortest) = (chicken, distance);
            }
        }
        return closest;
    }

    private void UpdateHint()
    {
        var hen = m_CurrentHintChicken.CurrentWorldObject.Transform.Position;
        m_TargetHintTimeline.Transform.Position = hen;
        m_WaypointPositions.Clear();
        PathWorld.Find(m_Character.Transform.Position, hen, m_NavMeshPath);
        RadarService.AddNavMeshWaypoints(m_NavMeshPath, ref m_WaypointPositions, m_HintSizePercent);
        if (m_WaypointPositions.Count > 0)
        {
            // The first point is the place of the hen.
            m_WaypointPositions.RemoveAt(0);
        }
        m_HintRadarPath.SetWaypointPositions(m_WaypointPositions, playRevealSequence: false, skipRevealSequence: false);
    }

    private void OnReceiverEnterCharacterRadius(List<ZoneDetectionReceiver> zones)
    {
        if (Alive(m_CurrentHintChicken) && zones.Exists(zone => ReferenceEquals(ChickenBehaviour.In(zone), m_CurrentHintChicken)))
        {
            HideHint();
        }
    }

    private void HideHint()
    {
        m_HintRadarPath.HideWaypoints();
        m_HintTimer.Start(m_TimerDuration);
        m_TargetHintTimeline.SceneObject.SetActive(false);
        m_CurrentHintChicken = null;
    }
}
