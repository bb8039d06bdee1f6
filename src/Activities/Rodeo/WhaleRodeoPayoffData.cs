using System;
using Engine.Objects;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>One of the places at which the whale can be met, and where its payoff is.</summary>
[Serializable]
public sealed class WhaleRodeoPayoffData
{
    [Authored, Needed]
    public Transform m_WhaleAnchor;

    /// <summary>The places where the pup stands, and where it gets off.</summary>
    [Authored, Needed]
    public Transform m_PupAnchor;

    /// <summary>The place where the whale comes up again.</summary>
    [Authored, Needed]
    public Transform m_ExitPayoffWhaleAnchor;

    [Authored]
    public CameraZone m_WhaleCameraZone;

    [Authored]
    public CameraZone m_PupCameraZone;

    [Authored]
    public WhaleDetectionBehaviour m_WhaleDetectionBehaviour;

    public void Show(bool whale, bool pup)
    {
        IfAlive(m_WhaleCameraZone)?.SetEnabled(whale);
        IfAlive(m_PupCameraZone)?.SetEnabled(pup);
    }
}
