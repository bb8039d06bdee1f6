namespace ZARQ.WorldObjects;

/// <summary>Hears when the hints of the area go on and off.</summary>
public abstract class HintBehaviour : WorldObjectBehavior
{
    public virtual void EnableHint()
    {
    }

    public virtual void DisableHint()
    {
    }
}
