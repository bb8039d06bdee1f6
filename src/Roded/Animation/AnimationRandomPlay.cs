using Engine.Objects;

namespace Roded.Animation;

/// <summary>Starts a state somewhere in its round, so that a row of equal things doesn't move as one.</summary>
public sealed class AnimationRandomPlay : SceneComponent;
