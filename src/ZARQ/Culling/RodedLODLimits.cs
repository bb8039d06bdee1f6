using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace RodedStudios;

/// <summary>How heavy a model may be, and how much sooner weak devices leave detail out.</summary>
public sealed class RodedLODLimits : DataAsset
{
    [Authored]
    private float m_CameraFOV = 40;

    [Authored]
    private float m_MaxBoundsDimensionRatio = 2;

    [Authored]
    private float m_MaxDevationFromTotalBounds = 1.5f;

    [Authored]
    private float m_MaxCullingDistance = 200;

    [Authored]
    private float m_MaxVertsPerPixel = 0.01f;

    [Authored]
    private bool m_VerifyVertsPerVolume;

    [Authored]
    private List<float> m_MaxVertsPerVolume = [];

    [Authored]
    private float m_LowEndGroupShift = 0.5f;

    [Authored]
    private float m_LowEndDistanceBandShift = 0.6f;

    /// <summary>In degrees.</summary>
    public float CameraFOV => m_CameraFOV;

    public float LowEndGroupShift => m_LowEndGroupShift;

    public float LowEndDistanceBandShift => m_LowEndDistanceBandShift;

    /// <summary>Long thin things are seen too far; flat ones are judged by their footprint.</summary>
    public bool VerifyBoundsSize(Vector3 size)
    {
        float smaller = MathF.Min(size.X, size.Z), larger = MathF.Max(size.X, size.Z);
        if (size.Y >= smaller)
        {
            (smaller, larger) = (MathF.Min(smaller, size.Y), MathF.Max(larger, size.Y));
        }
        return m_MaxBoundsDimensionRatio >= larger / smaller;
    }

    /// <summary>No level may be much larger or smaller than the whole.</summary>
    public bool VerifyBoundsSize(Vector3 size, Vector3 totalSize)
        => IsNear(size.X, totalSize.X) && IsNear(size.Y, totalSize.Y) && IsNear(size.Z, totalSize.Z);

    public bool VerifyCullingDistance(float distance) => distance <= m_MaxCullingDistance;

    public bool VerifyVertsPerPixel(float value) => value <= m_MaxVertsPerPixel;

    public bool VerifyVertsPerVolume(float value, int level)
        => !m_VerifyVertsPerVolume || level >= m_MaxVertsPerVolume.Count || value <= m_MaxVertsPerVolume[level];

    private bool IsNear(float a, float b) => MathF.Max(a, b) / MathF.Min(a, b) <= m_MaxDevationFromTotalBounds;
}
