namespace ZARQ.WorldObjects;

/// <summary>Lets its object ride along with a pup that has bumped into it, in the <see cref="RideCompany"/> of the track on which it stands.</summary>
public sealed class JoinRideBehaviour : WorldObjectBehavior
{
    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        CurrentWorldObject.GetComponentInParent<RideCompany>()?.Join(CurrentWorldObject.Transform);
    }
}
