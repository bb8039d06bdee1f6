namespace ZARQ.WorldObjects;

/// <summary>Its object goes along with whoever has bumped into it, among the <see cref="RideCompany"/> of the track on which it stands.</summary>
public sealed class JoinRideBehaviour : WorldObjectBehavior
{
    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        CurrentWorldObject.GetComponentInParent<RideCompany>()?.Join(CurrentWorldObject.Transform);
    }
}
