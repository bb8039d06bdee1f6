namespace ZARQ.Characters;

/// <summary>The pup stops and is glad about what was done.</summary>
public class CharacterPayoffState : CharacterState;
