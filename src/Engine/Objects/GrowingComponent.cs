using System.Collections.Generic;
using System.Threading.Tasks;

namespace Engine.Objects;

/// <summary>
/// Makes much of what stands below it, as ground makes its trees. In a place that loads in the background this happens in
/// small steps, before any hook runs, so that no frame has to wait; elsewhere all at once when the component is created.
/// </summary>
public abstract class GrowingComponent : SceneComponent
{
    private IEnumerator<Task?>? _steps;

    internal bool IsGrown { get; private set; }

    /// <summary>
    /// One small step after the other. A task is work on other threads that the next step needs. What is made below this
    /// object comes to life with it; nothing may count on hooks that ran.
    /// </summary>
    protected abstract IEnumerable<Task?> Grow();

    /// <summary>Does the next step and gives back what must be done before the one after it.</summary>
    internal Task? GrowStep()
    {
        var waiting = default(Task);
        Guard.Run(this, _ =>
        {
            // Whatever breaks, it isn't tried again.
            IsGrown = true;
            _steps ??= Grow().GetEnumerator();
            if (_steps.MoveNext())
            {
                (IsGrown, waiting) = (false, _steps.Current);
            }
        });
        return waiting;
    }

    protected internal override void OnCreated()
    {
        while (!IsGrown)
        {
            GrowStep()?.Wait();
        }
    }
}
