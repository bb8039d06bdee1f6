using ZARQ.Progression;

namespace ZARQ.WorldObjects;

/// <summary>A treat that belongs to the player from the moment it appears. While a prize is being celebrated it has to wait.</summary>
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
