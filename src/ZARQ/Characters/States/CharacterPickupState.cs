namespace ZARQ.Characters;

/// <summary>The pup takes something along, and then drives on to where it was heading.</summary>
public class CharacterPickupState : CharacterState;
