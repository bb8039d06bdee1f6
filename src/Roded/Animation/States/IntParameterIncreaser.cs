namespace Roded.Animation.States;

/// <summary>Counts a parameter up each time the state is entered, and starts over after the last number.</summary>
public sealed class IntParameterIncreaser : AnimatorBehaviour;
