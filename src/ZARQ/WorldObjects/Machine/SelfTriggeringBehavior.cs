namespace ZARQ.WorldObjects;

/// <summary>A behaviour that can trigger itself when its state begins or stops. Each class says by which fields; several have those of <see cref="StateTriggeredBehavior"/>.</summary>
public abstract class SelfTriggeringBehavior : WorldObjectBehavior
{
    protected virtual bool TriggersOnActivate => false;

    protected virtual bool TriggersOnDeactivate => false;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (TriggersOnActivate)
        {
            TriggerBehavior();
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (TriggersOnDeactivate)
        {
            TriggerBehavior();
        }
    }

    /// <summary>Ends the current state if content has set so.</summary>
    protected void EndStateIf(bool isWanted)
    {
        if (isWanted)
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}
