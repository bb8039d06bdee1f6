using ZARQ.Characters;
using ZARQ.Ftux;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>
/// A badge that the longer first day shows when its turn comes. On that day Lirra wins the thing; players without the lessons have it from
/// the start.
/// </summary>
public class FtuxLockBadgeController : LockBadgeController
{
    public override void Initialize(WorldObject worldObject)
    {
        if (IfAlive(Locator.Get<ABTestService>()?.FtuxConfig) is { SkipFtux: true, UnlockFtuxGifts: false } || Lessons.StepOf(eFtuxType.HARBOR_VALE) > eFtuxStep.LIRRA_BADGE)
        {
            // The lesson that would show the badge is over or left out, so it is there from the start.
            m_StartHidden = false;
        }
        base.Initialize(worldObject);
    }

    protected override CharacterName GetLockedByCharacter()
        => Lessons.StepOf(eFtuxType.HARBOR_VALE) is > eFtuxStep.NONE and < eFtuxStep.USE_BOOST_PAD && IfAlive(Locator.Get<ABTestService>()?.FtuxConfig) is { EnableSimpleFTUX: false }
            ? CharacterName.LIRRA
            : base.GetLockedByCharacter();
}
