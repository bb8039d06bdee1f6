namespace ZARQ.WorldObjects;

/// <summary>Makes the thing something to throw a net over.</summary>
public class NettableBehavior : ShootableBehavior
{
    public virtual void OnNettingComplete()
    {
    }
}
