namespace ZARQ.Minigames.QELT;

/// <summary>Leads through the game with the hens.</summary>
public sealed class QELTMinigameContext : MinigameContext;
