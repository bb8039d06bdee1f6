namespace ZARQ.WorldObjects;

/// <summary>Tells the bikers that their introduction is over.</summary>
public sealed class ZQJIntroDoneBehaviour : WorldObjectBehavior
{
    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        CurrentWorldObject?.GetController<TrailPackRepairController>()?.OnIntroDone();
    }
}
