using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;
using Engine.Objects;

namespace Engine.Assets;

/// <summary>Lets components grow what stands below them, step by step, in trees that have not come to life.</summary>
internal sealed class Growth(IEnumerable<SceneObject> roots)
{
    private readonly Queue<GrowingComponent> _growing = new(roots.SelectMany(static root => root.GetComponentsInChildren<GrowingComponent>(includeInactive: true)));

    public bool IsDone => _growing.Count == 0;

    /// <summary>Gives back what must be done before the next one.</summary>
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
