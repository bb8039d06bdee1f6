using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;
using Engine.Objects;

namespace Engine.Assets;

/// <summary>Lets components make their own children, step by step, in object trees that aren't active yet.</summary>
internal sealed class Growth(IEnumerable<SceneObject> roots)
{
    private readonly Queue<GrowingComponent> _growing = new(roots.SelectMany(static root => root.GetComponentsInChildren<GrowingComponent>(includeInactive: true)));

    public bool IsDone => _growing.Count == 0;

    /// <summary>Returns the task that has to end before the next step.</summary>
    public Task? Step()
    {
        var first = _growing.Peek();
        var waiting = first.GrowStep();
        if (first.IsGrown)
        {
            _growing.Dequeue();
        }
        return waiting;
    }
}
