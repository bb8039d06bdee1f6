using System.Collections.Generic;
using System.Threading.Tasks;

namespace Engine.Objects;

/// <summary>
/// Makes much of what stands below it, as ground makes its trees. In a place that loads in the background this happens in
/// small steps, before any hook runs, so that no frame has to wait; elsewhere all at once when the component is created.
/// Copies of what has grown have it already.
/// </summary>
public abstract class GrowingComponent : SceneComponent
{
    private IEnumerator<Task?>? _steps;
    private Task? _waiting;

    internal bool IsGrown { get; private set; }

    /// <summary>
    /// One small step after the other. A task is work on other threads that the next step needs. What is made below this
    /// object comes to life with it; nothing may count on hooks that ran.
    /// </summary>
    protected abstract IEnumerable<Task?> Grow();

    /// <summary>Does the next step, unless it must wait for something: gives back what must be done before the next one.</summary>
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
