namespace ZARQ.Minigames.YOLF;

/// <summary>Leads through the game with the hens.</summary>
public sealed class YOLFMinigameContext : MinigameContext;
