namespace ZARQ.WorldObjects;

/// <summary>Tells the bikers that all has been shown.</summary>
public sealed class ZQJIntroDoneBehaviour : WorldObjectBehavior
{
    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        CurrentWorldObject?.GetController<TrailPackRepairController>()?.OnIntroDone();
    }
}
