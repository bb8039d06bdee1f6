using System;
using Engine.Numbers;
using Roded.Gameplay.Tracks;

namespace ZARQ.Racing;

/// <summary>A pup's vehicle on the lanes of a track.</summary>
public class ZARQVehicleBase : VehicleBase
{
    /// <summary>How much of its path it has behind it, from where it came in.</summary>
    public float RatioOnTrack => CurrentTrackPath is { Length: > 0 } path ? CurrentDistance / path.Length : 0;

    public bool IsMovingTowardEnd => IsTowardEnd;

    public void SnapToPosition(Vector3 position)
    {
        if (CurrentTrackPath is { } path)
        {
            SnapVehicleToPosition(position, path);
        }
    }

    public override void UpdatePathDirectionNormal()
    {
        const float Clear = 0.3f;
        if (CurrentTrackPath is not { } path)
        {
            return;
        }
        // Both ends look out of their piece. The nearer one knows better: those of a hairpin look the same way.
        var (outOfStart, outOfEnd) = (Vector3.Dot(Transform.Forward, path.StartAnchor.Transform.Forward), Vector3.Dot(Transform.Forward, path.EndAnchor.Transform.Forward));
        var (first, second) = IsNearerToStart(Transform.Position, path) ? (-outOfStart, outOfEnd) : (outOfEnd, -outOfStart);
        var along = MathF.Abs(first) > Clear ? first : second;
        IsTowardEnd = MathF.Abs(along) > Clear ? along > 0 : IsNearerToStart(Transform.Position + Transform.Forward, path);
    }
}
