namespace ZARQ.WorldObjects;

/// <summary>A snowman that wears what the player has chosen.</summary>
public class SnowmanController : BaseDressupController;
