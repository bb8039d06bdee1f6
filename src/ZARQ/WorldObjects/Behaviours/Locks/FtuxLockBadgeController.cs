using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>A badge that the tutorial shows when its turn comes.</summary>
public class FtuxLockBadgeController : LockBadgeController
{
    public override void Initialize(WorldObject worldObject)
    {
        if (IfAlive(Locator.Get<ABTestService>()?.FtuxConfig) is { SkipFtux: true, UnlockFtuxGifts: false })
        {
            // Nobody will come to show it.
            m_StartHidden = false;
        }
        base.Initialize(worldObject);
    }
}
