using Engine.Objects;

namespace Roded.Timelines.AnimationHelpers;

/// <summary>Lets a thing tremble while a timeline wants it to.</summary>
public sealed class TimelineShake : SceneComponent;
