using Engine.Objects;

namespace Roded.Animation;

/// <summary>Fires a trigger now and then: a weather vane that turns, a cat that looks up.</summary>
public sealed class PeriodicTrigger : SceneComponent;
