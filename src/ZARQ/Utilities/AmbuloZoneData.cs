using System;
using Engine.Objects;
using Engine.Physics;

namespace ZARQ.Utilities;

/// <summary>A part of an area where pups go on foot.</summary>
[Serializable]
public sealed class AmbuloZoneData
{
    /// <summary>The outline of the zone on the map of the areas.</summary>
    public PolygonCollider m_ZoneCollider;

    /// <summary>A tap leads only pups into the zone that are already inside.</summary>
    public bool m_NavOnlyWhenActive;

    public Transform m_OutsideZoneAnchor;

    public Transform m_InsideZoneAnchor;
}
