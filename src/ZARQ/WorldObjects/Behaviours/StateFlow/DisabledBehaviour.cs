namespace ZARQ.WorldObjects;

/// <summary>Switches the object off for good.</summary>
public class DisabledBehaviour : WorldObjectBehavior
{
    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        CurrentWorldObject?.SetObjectActive(false);
    }
}
