using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;
using Engine.Content;
using Engine.Objects;

namespace Engine.Assets;

/// <summary>
/// A scene or a copy of a template on its way into the game. All that can come before its hooks is done in small steps:
/// what it refers to, its objects, their fields, and what components grow below themselves.
/// </summary>
internal sealed class Arrival
{
    private readonly Reading _reading;
    private readonly Task<IReadOnlyList<Reading>> _all;

    private Stack<Reading> _needs = [];
    private Queue<GrowingComponent>? _growing;
    private TreeBuilder? _builder;

    public Arrival(ContentFiles.Entry entry)
    {
        _reading = new Reading(entry, typeof(TemplatePlan));
        _all = _reading.WaitForAll();
        Waiting = _all;
    }

    /// <summary>What must be done before the next step.</summary>
    public Task? Waiting { get; private set; }

    /// <summary>0 to 1.</summary>
    public float Progress => _builder?.Progress ?? 0;

    public IReadOnlyList<SceneObject> Roots => _builder!.Roots;

    /// <summary>Says whether only the hooks are left. Throws a <see cref="ContentException"/> when there is nothing to build.</summary>
    public bool Step()
    {
        Waiting = null;
        if (_builder is null)
        {
            _builder = new TreeBuilder((TemplatePlan)_reading.Take());
            // The last ones were found by those before them.
            _needs = new Stack<Reading>(_all.Result.Skip(1));
        }
        else if (_needs.TryPop(out var need))
        {
            // What is broken is reported by whoever refers to it.
            if (need.WasGood)
            {
                Resources.Finish(need);
            }
        }
        else if (!_builder.IsDone)
        {
            _builder.Step();
        }
        else if (_growing is null)
        {
            _growing = new Queue<GrowingComponent>(Roots.SelectMany(static root => root.GetComponentsInChildren<GrowingComponent>(includeInactive: true)));
        }
        else if (_growing.TryPeek(out var growing))
        {
            Waiting = growing.GrowStep();
            if (growing.IsGrown)
            {
                _growing.Dequeue();
            }
        }
        else
        {
            return true;
        }
        return false;
    }
}
