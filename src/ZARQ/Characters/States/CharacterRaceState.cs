namespace ZARQ.Characters;

/// <summary>The pup rides on a track instead of going where the player taps.</summary>
public class CharacterRaceState : CharacterState;
