namespace ZARQ.Characters;

/// <summary>Throws a net.</summary>
public class CharacterNettingController : ShootingObjectController;
