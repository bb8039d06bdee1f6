namespace ZARQ.Characters;

/// <summary>The pup stands in the world while another one is played. A tap changes that.</summary>
public class CharacterInactiveState : CharacterState
{
}
