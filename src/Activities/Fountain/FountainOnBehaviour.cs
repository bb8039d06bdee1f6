namespace ZARQ.WorldObjects;

/// <summary>The pup dances on the jet.</summary>
public sealed class FountainOnBehaviour : BaseFountainBehaviour;
