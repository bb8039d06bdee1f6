namespace ZARQ.WorldObjects;

/// <summary>The object is gone from here on.</summary>
public class DisabledBehaviour : WorldObjectBehavior;
