using Engine.Device;

namespace Roded.Gameplay.Tracks.Track.AttachedEvents;

/// <summary>A key that went down, or up again.</summary>
public readonly record struct KeyStroke(Key Key, bool IsDown);
