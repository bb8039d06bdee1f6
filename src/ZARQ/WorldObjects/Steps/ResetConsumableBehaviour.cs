namespace ZARQ.WorldObjects;

/// <summary>Makes a used-up object usable again.</summary>
public class ResetConsumableBehaviour : WorldObjectBehavior;
