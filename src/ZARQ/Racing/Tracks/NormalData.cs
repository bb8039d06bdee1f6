using System;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Gameplay.Tracks;

/// <summary>How far a track leans to the side at one place.</summary>
[Serializable]
public sealed class NormalData : IComparable<NormalData>
{
    /// <summary>Metres from the start of the path.</summary>
    [Authored]
    public float Distance;

    [Authored]
    public float Angle;

    /// <summary>The same as a share of the way, which stays when the path gets longer.</summary>
    [Authored]
    public float Ratio;

    /// <summary>The first and the last of a path stay at its ends.</summary>
    [Authored]
    public bool IsLocked;

    [Authored]
    private Vector3 _normal;

    public NormalData()
    {
    }

    public NormalData(bool isLocked) => IsLocked = isLocked;

    public NormalData(float distance, Vector3 normal) => (Distance, _normal) = (distance, normal);

    public NormalData(NormalData other) => (Distance, _normal, Ratio, Angle) = (other.Distance, other._normal, other.Ratio, other.Angle);

    public bool IsDirty { get; set; }

    /// <summary>How the up direction is turned, in degrees.</summary>
    public Vector3 Normal
    {
        get => _normal;
        set
        {
            IsDirty |= _normal != value;
            (_normal, Angle) = (value, value.Z);
        }
    }

    public void SetAngle(Vector3 upVector) => _normal = upVector;

    public void SetAngle(float angle) => _normal.Z = angle;

    public int CompareTo(NormalData other) => Distance.CompareTo(other.Distance);
}
