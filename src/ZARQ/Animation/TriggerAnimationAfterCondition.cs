namespace ZARQ.Animation;

/// <summary>Leaves a state when the current pup starts or stops moving.</summary>
public sealed class TriggerAnimationAfterCondition : LoopableStateBehaviour;
