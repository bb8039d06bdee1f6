namespace ZARQ.WorldObjects;

/// <summary>Plays sounds when it is triggered.</summary>
public class PlaySFXBehaviour : WorldObjectBehavior;
