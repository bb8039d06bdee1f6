using Roded.Types;

namespace Roded.Gameplay.Tracks.Camera3D;

/// <summary>The names of the states of a track's camera.</summary>
public sealed class StateId : TypeSafeEnum
{
    public static readonly StateId FollowState = new();
    public static readonly StateId ZoomOutState = new();
    public static readonly StateId MoveToState = new();
    public static readonly StateId MoveToNoLerpState = new();
    public static readonly StateId PiggyBackState = new();
    public static readonly StateId DragState = new();

    /// <summary>Null for a text that names none of them.</summary>
    public static implicit operator StateId(string value) => TryGetCastedValue<StateId>(value, out var state) ? state : null;
}
