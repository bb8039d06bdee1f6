using ZARQ.Progression;

namespace ZARQ.WorldObjects;

/// <summary>A treat that is the player's from the moment it appears. Others come first while a prize is being celebrated.</summary>
public class TreatRewarded : WorldObjectBehavior
{
    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (!ItemProgressionService.PayoffInProgress() && !IsAdShowingOrShown)
        {
            TriggerBehavior();
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (CurrentWorldObject?.GetController<TreatController>() is { } treat)
        {
            treat.ItemProgressionService()?.OnTreatEnteredZone(treat);
        }
    }
}
