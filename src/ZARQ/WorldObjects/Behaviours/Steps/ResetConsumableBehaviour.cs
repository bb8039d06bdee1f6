namespace ZARQ.WorldObjects;

/// <summary>Makes a used-up object usable again.</summary>
public class ResetConsumableBehaviour : WorldObjectBehavior
{
    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        CurrentWorldObject?.GetController<ConsumableController>()?.ResetConsumed();
    }
}
