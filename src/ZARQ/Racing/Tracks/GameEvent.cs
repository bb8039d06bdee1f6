using Roded.Patterns.GameEvents;

namespace Roded.Gameplay.Tracks;

/// <summary>The events that the camera of a track sends.</summary>
public sealed class GameEvent : GameEvents.GameEvent
{
    public static readonly GameEvent OnZoomOut = new();
    public static readonly GameEvent OnZoomIn = new();
}
