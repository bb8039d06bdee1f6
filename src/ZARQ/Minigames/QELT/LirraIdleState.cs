using ZARQ.Characters;

namespace ZARQ.Minigames.QELT;

/// <summary>Flies on.</summary>
public sealed class LirraIdleState : CharacterState;
