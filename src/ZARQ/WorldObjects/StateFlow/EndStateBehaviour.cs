namespace ZARQ.WorldObjects;

/// <summary>Ends the state when it is triggered.</summary>
public class EndStateBehaviour : WorldObjectBehavior;
