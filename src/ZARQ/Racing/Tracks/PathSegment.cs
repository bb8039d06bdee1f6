using Engine.Numbers;

namespace Roded.Gameplay.Tracks;

/// <summary>A short piece of a path, by which the nearest place is found without walking along all of it. Places are those of the path's space.</summary>
public sealed class PathSegment
{
    public int StartIndex { get; private set; }

    public int EndIndex { get; private set; }

    public Vector3 BoundsCenter { get; private set; }

    public Vector3 BoundsSize { get; private set; }

    public float StartRatio { get; private set; }

    public float EndRatio { get; private set; }

    public Vector3 MiddlePoint { get; private set; }

    public Vector3 Normal { get; private set; }

    public Vector3 LocalForwardVector { get; private set; }

    public Vector3 WorldForwardVector { get; private set; }

    public void Initialize(Vector3 boundsCenter, Vector3 boundsSize, int startIndex, int endIndex, float startRatio, float endRatio,
        Vector3 middlePoint, Vector3 localForwardVector, Vector3 worldForwardVector, Vector3 normal)
    {
        (BoundsCenter, BoundsSize) = (boundsCenter, boundsSize);
        (StartIndex, EndIndex) = (startIndex, endIndex);
        (StartRatio, EndRatio) = (startRatio, endRatio);
        (MiddlePoint, Normal) = (middlePoint, normal);
        (LocalForwardVector, WorldForwardVector) = (localForwardVector, worldForwardVector);
    }
}
