namespace ZARQ.WorldObjects;

/// <summary>A treat that is the player's from the moment it appears.</summary>
public class TreatRewarded : WorldObjectBehavior;
