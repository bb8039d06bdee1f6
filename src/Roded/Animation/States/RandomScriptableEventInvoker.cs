namespace Roded.Animation.States;

/// <summary>Raises one of its events at a time, each once before any comes again.</summary>
public sealed class RandomScriptableEventInvoker : AnimatorBehaviour;
