using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;
using Engine.Content;
using Engine.Objects;

namespace Engine.Assets;

/// <summary>
/// Builds a scene or a copy of a template in small steps. Everything is done here that can be done before the hooks run:
/// loading the assets, making the objects, filling their fields, and the children that components make themselves.
/// </summary>
internal sealed class Arrival
{
    private readonly Reading _reading;
    private readonly Task<IReadOnlyList<Reading>> _all;

    private Stack<Reading> _needs = [];
    private Growth? _growth;
    private TreeBuilder? _builder;

    public Arrival(ContentFiles.Entry entry)
    {
        _reading = new Reading(entry, typeof(TemplatePlan));
        _all = _reading.WaitForAll();
        Waiting = _all;
    }

    /// <summary>The task that has to end before the next step.</summary>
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
            // A broken file is reported where something refers to it.
            if (need.WasGood)
            {
                Resources.Finish(need);
            }
        }
        else if (!_builder.IsDone)
        {
            _builder.Step();
        }
        else if (_growth is null)
        {
            _growth = new Growth(Roots);
        }
        else if (!_growth.IsDone)
        {
            Waiting = _growth.Step();
        }
        else
        {
            return true;
        }
        return false;
    }
}
