using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.Seasonal;

/// <summary>A thing that is won with the treats of a season, and stays after it.</summary>
public sealed class SeasonalLockedItemController : LockedItemController
{
    private bool IsStillLocked => IfAlive(WorldObject)?.GetController<LockBadgeController>() is { } badge
        && Locator.Get<SeasonalProgressionService>() is { } progression && progression.ItemIsLockedBy(badge.Id) != eSeasonalCurrency.NONE;

    // The badge doesn't know the prizes of a season, and would unlock this one.
    public override void SetToUnlocked()
    {
        if (!IsStillLocked)
        {
            base.SetToUnlocked();
        }
    }

    protected override void InitializeLockedItemController()
    {
        base.InitializeLockedItemController();
        if (IsStillLocked)
        {
            SetToLocked();
        }
    }

    // A prize of a season is invisible until it is won.
    protected override void SetHologramMaterial()
    {
    }
}
