using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.VFX;

/// <summary>Finds what stands between the camera and the pup, and lets it fade.</summary>
public sealed class OcclusionHandler : IDisposable
{
    private readonly RayHit[] m_RaycastHits = new RayHit[16];
    private List<OcclusionFader> m_ActiveFaders = [];
    private List<OcclusionFader> m_CachedFaders = [];
    private Transform m_MainCamera;
    private CharacterService m_CharacterService;
    private bool m_IsActivated = true;

    /// <summary>Switched off, everything comes back.</summary>
    public bool IsActivated
    {
        get => m_IsActivated;
        set
        {
            m_IsActivated = value;
            if (!value)
            {
                StopAll();
            }
        }
    }

    public void Initialize()
    {
        m_MainCamera = Locator.Get<SandboxCameraService>()?.MainCamera?.Transform;
        m_CharacterService = Locator.Get<CharacterService>();
    }

    public void UpdateOcclusions(float deltaTime)
    {
        if (!m_IsActivated)
        {
            return;
        }
        (m_ActiveFaders, m_CachedFaders) = (m_CachedFaders, m_ActiveFaders);
        m_ActiveFaders.Clear();
        FindOccluders();
        foreach (var fader in m_ActiveFaders)
        {
            if (!m_CachedFaders.Contains(fader))
            {
                fader.StartFade();
            }
        }
        foreach (var fader in m_CachedFaders)
        {
            if (Alive(fader) && !m_ActiveFaders.Contains(fader))
            {
                fader.StopFade();
            }
        }
        m_CachedFaders.Clear();
    }

    public void Dispose()
    {
        StopAll();
        (m_MainCamera, m_CharacterService) = (null, null);
    }

    private void FindOccluders()
    {
        if (!Alive(m_MainCamera) || !Alive(m_CharacterService) || m_CharacterService.CurrentCharacter?.GetCharacterController<CollisionController>() is not { } body)
        {
            return;
        }
        var count = body.DoCapsuleCast(m_MainCamera.Position, m_RaycastHits, LayerConstants.LayerMasks.OBSTACLES | LayerConstants.LayerMasks.DETECTION);
        for (var i = 0; i < count; i++)
        {
            if (m_RaycastHits[i].Collider.GetComponentInParent<OcclusionFader>() is { ComponentEnabled: true } fader && !m_ActiveFaders.Contains(fader))
            {
                m_ActiveFaders.Add(fader);
            }
        }
        Array.Clear(m_RaycastHits);
    }

    private void StopAll()
    {
        m_ActiveFaders.ForEach(static fader => IfAlive(fader)?.StopFade());
        m_ActiveFaders.Clear();
        m_CachedFaders.Clear();
    }
}
