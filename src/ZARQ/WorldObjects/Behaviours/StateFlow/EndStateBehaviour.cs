namespace ZARQ.WorldObjects;

/// <summary>Ends the state when it is triggered.</summary>
public class EndStateBehaviour : WorldObjectBehavior
{
    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        CurrentWorldObject?.ForceEndCurrentState();
    }
}
