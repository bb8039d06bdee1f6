using ZARQ.Services;

namespace ZARQ.Seasonal;

/// <summary>Knows which season's feast is on. There are none yet.</summary>
public class SeasonalService : SerializedService
{
    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.Seasonal;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.Seasonal;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.Seasonal;

    /// <summary>Whether a page that tells of the feast is on its way.</summary>
    public bool TryShowTutorial() => false;
}
