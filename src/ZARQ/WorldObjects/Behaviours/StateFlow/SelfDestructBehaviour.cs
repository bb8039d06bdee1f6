namespace ZARQ.WorldObjects;

/// <summary>Removes the object as soon as it can't be seen.</summary>
public class SelfDestructBehaviour : WorldObjectBehavior
{
    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (CurrentWorldObject?.IsVisibleOnScreen(allVisible: true) is false)
        {
            ReleaseWorldObject();
        }
    }

    public override void OnHidden()
    {
        base.OnHidden();
        ReleaseWorldObject();
    }

    private void ReleaseWorldObject()
    {
        if (CurrentWorldObject is { } worldObject)
        {
            Destroy(worldObject.SceneObject);
        }
    }
}
