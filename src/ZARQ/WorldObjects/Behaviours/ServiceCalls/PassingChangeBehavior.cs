namespace ZARQ.WorldObjects;

/// <summary>
/// Changes something for the whole game until another behaviour of its kind changes it back. Should the object go before
/// that, it is put back then.
/// </summary>
/// <typeparam name="T">The kind.</typeparam>
public abstract class PassingChangeBehavior<T> : WorldObjectBehavior
{
    // Whose change holds.
    private static PassingChangeBehavior<T> s_holder;

    public override void Dispose()
    {
        if (ReferenceEquals(s_holder, this))
        {
            s_holder = null;
            PutBack();
        }
        base.Dispose();
    }

    /// <summary>Remembers who has to put it back; nobody when it is as usual again.</summary>
    protected void SetHolds(bool isChanged) => s_holder = isChanged ? this : null;

    protected abstract void PutBack();
}
