using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Roded.Audio;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Utilities;
using ZARQ.Zones;

namespace ZARQ.Minigames.YOLF;

/// <summary>Barks through a megaphone at hens that come near, and whenever the pup is touched. It moves no hen, but all puff up.</summary>
public sealed class DorvoBarkController : BaseCharacterController
{
    private const string BarkSound = "ZARQ_Spec_MegaphoneBark";

    [Authored]
    private ParticleEmitter m_BarkParticles;

    /// <summary>Seconds in which it doesn't bark by itself again.</summary>
    [Authored]
    private float m_BarkCooldown = 8;

    /// <summary>Seconds in which hens that come near still hear it.</summary>
    [Authored]
    private float m_BarkDuration = 0.1f;

    private readonly ManualUpdateTimer m_BarkCooldownTimer = new(0);
    private readonly ManualUpdateTimer m_BarkDurationTimer = new(0);
    private readonly HashSet<ZoneDetectionReceiver> m_DetectedZonesDuringBark = [];

    [AliveOrNull]
    private ZoneDetectionCasterController Zones => IfAlive(m_Character)?.GetCharacterController<ZoneDetectionCasterController>();

    public DorvoBarkController()
    {
        Run(m_BarkCooldownTimer);
        Run(m_BarkDurationTimer, OnBarkDone);
        m_BarkDurationTimer.OnUpdate = TriggerChickensInRadiusBehaviour;
    }

    /// <summary>From now on it barks by itself.</summary>
    public void OnEnterGameplayState()
    {
        Zones?.OnZonesEntered += OnZonesEntered;
        AtEnd(() => Zones?.OnZonesEntered -= OnZonesEntered);
    }

    public override void OnTouchTapped()
    {
        base.OnTouchTapped();
        Bark();
    }

    private void OnZonesEntered(List<ZoneDetectionReceiver> zones)
    {
        if (!m_BarkCooldownTimer.IsStarted && zones.Exists(static zone => ChickenBehaviour.In(zone) is not null))
        {
            Bark();
        }
    }

    private void Bark()
    {
        IfAlive(m_Character)?.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.BARK);
        m_BarkCooldownTimer.Start(m_BarkCooldown);
        m_BarkDurationTimer.Start(m_BarkDuration);
        AudioManager.Existing?.PlaySFX(BarkSound);
        TriggerChickensInRadiusBehaviour();
        IfAlive(m_BarkParticles)?.Play();
    }

    // Each hen reacts once to each bark.
    private void TriggerChickensInRadiusBehaviour()
    {
        foreach (var zone in Zones?.CurrentDetectedZones ?? [])
        {
            if (m_DetectedZonesDuringBark.Add(zone) && ChickenBehaviour.In(zone) is { } chicken)
            {
                chicken.TriggerBehavior();
            }
        }
    }

    private void OnBarkDone() => m_DetectedZonesDuringBark.Clear();
}
