namespace ZARQ.Ftux;

/// <summary>The lessons that a new player gets.</summary>
public enum eFtuxType
{
    NONE = 0,
    HARBOR_VALE = 1,
    SAUR_VALE = 2,
}

/// <summary>Teaches new players how to play. There are no lessons yet.</summary>
public static class FtuxService
{
    public static bool IsFtuxInProgress => false;

    public static bool IsFTUXComplete => !IsFtuxInProgress;

    /// <summary>What has no lessons is done.</summary>
    public static bool IsFtuxDone(eFtuxType type) => true;

    public static eFtuxStep CurrentFTUXStep(eFtuxType type) => eFtuxStep.NONE;
}
