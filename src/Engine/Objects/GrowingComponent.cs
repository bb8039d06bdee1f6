using System.Collections.Generic;
using System.Threading.Tasks;

namespace Engine.Objects;

/// <summary>
/// Makes many of its own children, as the ground makes its trees. While a place loads in the background this is done in
/// small steps before any hook runs, so that no frame takes long; otherwise all at once when the component is created.
/// Copies already contain the children.
/// </summary>
public abstract class GrowingComponent : SceneComponent
{
    private IEnumerator<Task?>? _steps;
    private Task? _waiting;

    internal bool IsGrown { get; private set; }

    /// <summary>
    /// Returns after each small step. A task is work on other threads that has to end before the next step. The new children
    /// become active together with this object, so no hooks have run on them yet.
    /// </summary>
    protected abstract IEnumerable<Task?> Grow();

    /// <summary>Does the next step, unless it has to wait. Returns the task that has to end first, or null.</summary>
    internal Task? GrowStep()
    {
        if (IsGrown || _waiting is { IsCompleted: false })
        {
            return _waiting;
        }
        _waiting = null;
        Guard.Run(this, static growing =>
        {
            // Set first: a component that breaks while it grows isn't tried again.
            growing.IsGrown = true;
            growing._steps ??= growing.Grow().GetEnumerator();
            if (growing._steps.MoveNext())
            {
                (growing.IsGrown, growing._waiting) = (false, growing._steps.Current);
            }
        });
        return _waiting;
    }

    /// <summary>A copy is being made of this one, with all that stands below it.</summary>
    internal void OnCopied(GrowingComponent copy)
    {
        if (_steps is not null)
        {
            Finish();
        }
        copy.IsGrown = IsGrown;
    }

    protected internal override void OnCreated() => Finish();

    private void Finish()
    {
        while (!IsGrown)
        {
            GrowStep()?.Wait();
        }
    }
}
