using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Zones;

namespace ZARQ.Minigames.YOLF;

/// <summary>Gathers the hens round the pup into flocks.</summary>
public sealed class ChickenFlockHandler : SceneComponent, IDisposable
{
    /// <inheritdoc cref="ChickenFlock(Character, float, float)" path="/param[@name='dotAngleThreshold']"/>
    [Authored]
    private float m_ChickenDotAngleThreshold = 0.25f;

    /// <inheritdoc cref="ChickenFlock(Character, float, float)" path="/param[@name='directionClamp']"/>
    [Authored]
    private float m_ChickenDirectionClamp = 0.6667f;

    private readonly List<ChickenFlock> m_ChickenFlocks = [];
    private Character m_Character;
    private ZoneDetectionCasterController m_CharacterZoneDetection;

    public IReadOnlyList<ChickenFlock> Flocks => m_ChickenFlocks;

    public void Initialize()
    {
        m_Character = Locator.Get<CharacterService>()?.CurrentCharacter;
        m_CharacterZoneDetection = IfAlive(m_Character)?.GetCharacterController<ZoneDetectionCasterController>();
        if (Alive(m_CharacterZoneDetection))
        {
            m_CharacterZoneDetection.OnZonesEntered += OnReceiverEnterCharacterRadius;
            m_CharacterZoneDetection.OnZonesExit += OnReceiverExitCharacterRadius;
        }
    }

    public void UpdateHandler()
    {
        for (var i = m_ChickenFlocks.Count - 1; i >= 0; i--)
        {
            if (m_ChickenFlocks[i].IsActive)
            {
                m_ChickenFlocks[i].UpdateFlock();
            }
            else
            {
                m_ChickenFlocks[i].Dispose();
                m_ChickenFlocks.RemoveAt(i);
            }
        }
        if (!Alive(m_CharacterZoneDetection))
        {
            return;
        }
        foreach (var zone in m_CharacterZoneDetection.CurrentDetectedZones)
        {
            if (ChickenBehaviour.In(zone) is { ChickenFlock: null } chicken)
            {
                OnChickenEnterCharacterRadius(chicken);
            }
        }
    }

    public void Dispose()
    {
        if (Alive(m_CharacterZoneDetection))
        {
            m_CharacterZoneDetection.OnZonesEntered -= OnReceiverEnterCharacterRadius;
            m_CharacterZoneDetection.OnZonesExit -= OnReceiverExitCharacterRadius;
        }
        m_ChickenFlocks.ForEach(static flock => flock.Dispose());
        m_ChickenFlocks.Clear();
        (m_Character, m_CharacterZoneDetection) = (null, null);
    }

    private void OnReceiverEnterCharacterRadius(List<ZoneDetectionReceiver> zones)
    {
        foreach (var zone in zones)
        {
            if (ChickenBehaviour.In(zone) is { } chicken)
            {
                OnChickenEnterCharacterRadius(chicken);
            }
        }
    }

    private void OnReceiverExitCharacterRadius(List<ZoneDetectionReceiver> zones)
    {
        foreach (var zone in zones)
        {
            if (ChickenBehaviour.In(zone) is { ChickenFlock: { } flock } chicken)
            {
                flock.RemoveChickenFromFlock(chicken);
            }
        }
    }

    private void OnChickenEnterCharacterRadius(ChickenBehaviour chicken)
    {
        if (m_ChickenFlocks.Exists(flock => flock.AddChickenToFlock(chicken)) || chicken.ChickenFlock is not null)
        {
            return;
        }
        var own = new ChickenFlock(m_Character, m_ChickenDotAngleThreshold, m_ChickenDirectionClamp);
        m_ChickenFlocks.Add(own);
        own.AddChickenToFlock(chicken);
    }
}
