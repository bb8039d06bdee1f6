namespace ZARQ.WorldObjects;

/// <summary>A badge that the tutorial shows when its turn comes.</summary>
public class FtuxLockBadgeController : LockBadgeController;
