namespace ZARQ.Characters;

/// <summary>Grumo brings out the drill or the claw, whichever the thing needs.</summary>
public class GrumoInteractionState : CharacterInteractionState;
