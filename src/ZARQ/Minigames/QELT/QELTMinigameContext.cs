namespace ZARQ.Minigames.QELT;

/// <summary>Leads through the game with the cows.</summary>
public sealed class QELTMinigameContext : MinigameContext;
