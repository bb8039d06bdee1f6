using System;
using Engine.Objects;
using Engine.Physics;

namespace ZARQ.Utilities;

/// <summary>A part of an area where pups go on foot.</summary>
[Serializable]
public sealed class AmbuloZoneData
{
    /// <summary>Its outline on the map of the areas.</summary>
    public PolygonCollider m_ZoneCollider;

    /// <summary>Only who is inside already is led there by a tap.</summary>
    public bool m_NavOnlyWhenActive;

    public Transform m_OutsideZoneAnchor;

    public Transform m_InsideZoneAnchor;
}
