using Roded.Patterns.GameEvents;

namespace Roded.Gameplay.Tracks;

/// <summary>What the camera of a track tells everybody.</summary>
public sealed class GameEvent : GameEvents.GameEvent
{
    public static readonly GameEvent OnZoomOut = new();
    public static readonly GameEvent OnZoomIn = new();
}
