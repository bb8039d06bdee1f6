namespace ZARQ.WorldObjects;

/// <summary>Lasts until everything is paid out.</summary>
public class WorldObjectPayoffState : WorldObjectState
{
    public bool HasPendingPayoffs => GetWorldObjectBehaviors<WorldObjectPayoffBehaviour>().Exists(static payoff => !payoff.IsDone);

    public override void OnBegin()
    {
        foreach (var payoff in GetWorldObjectBehaviors<WorldObjectPayoffBehaviour>())
        {
            payoff.OnDone += OnPayoffBehaviourDone;
        }
        base.OnBegin();
    }

    public override void OnEnd()
    {
        if (!HasPendingPayoffs)
        {
            base.OnEnd();
        }
    }

    public void OnPayoffBehaviourDone(WorldObjectPayoffBehaviour payoffBehaviour)
    {
        payoffBehaviour.OnDone -= OnPayoffBehaviourDone;
        OnEnd();
    }
}
