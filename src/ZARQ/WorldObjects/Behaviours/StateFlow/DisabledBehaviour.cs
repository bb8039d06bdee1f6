namespace ZARQ.WorldObjects;

/// <summary>The object is gone from here on.</summary>
public class DisabledBehaviour : WorldObjectBehavior
{
    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        CurrentWorldObject?.SetObjectActive(false);
    }
}
