namespace ZARQ.WorldObjects;

/// <summary>Marks the state in which a thing is whole.</summary>
public class RepairedBehaviour : WorldObjectBehavior;
