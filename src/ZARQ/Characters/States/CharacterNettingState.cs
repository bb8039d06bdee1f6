namespace ZARQ.Characters;

/// <summary>The pup throws a net over what was tapped.</summary>
public class CharacterNettingState : CharacterShootingState;
