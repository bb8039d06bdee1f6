namespace ZARQ.WorldObjects;

/// <summary>Acts when its state begins or stops, if content says so, besides whenever somebody triggers it.</summary>
public abstract class SelfTriggeringBehaviour : WorldObjectBehavior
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

    protected void EndStateIf(bool isWanted)
    {
        if (isWanted)
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}
