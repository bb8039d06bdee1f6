using System;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Racing;

/// <summary>How wide a road is along its way, and how far it lies beside its middle, in metres. Only a curve of two keys or more counts.</summary>
[Serializable]
public sealed class TrackWidthSetup
{
    [Authored]
    private Curve m_OriginalCustomWidth = new();

    [Authored]
    private Curve m_OriginalCustomWidthOffset = new();

    [Authored]
    private Curve m_OptionalLeftCustomWidth = new();

    [Authored]
    private Curve m_OptionalLeftCustomWidthOffset = new();

    [Authored]
    private Curve m_OptionalRightCustomWidth = new();

    [Authored]
    private Curve m_OptionalRightCustomWidthOffset = new();

    internal (Curve Width, Curve Offset) Whole => (m_OriginalCustomWidth, m_OriginalCustomWidthOffset);

    /// <summary>For the places where the lanes run apart.</summary>
    internal (Curve Width, Curve Offset) Left => (m_OptionalLeftCustomWidth, m_OptionalLeftCustomWidthOffset);

    /// <inheritdoc cref="Left"/>
    internal (Curve Width, Curve Offset) Right => (m_OptionalRightCustomWidth, m_OptionalRightCustomWidthOffset);

    internal static bool HasCurve(Curve curve) => curve is { Keys.Count: > 1 };
}
