/*
 * Turns a controller's names into indexes and object references, so that running animators need
 * not search by text. The constructor first numbers the parameters, then builds each layer, which
 * adds its groups and states depth first and connects their transitions once every target exists.
 * Names that lead nowhere are reported while building and become -1, a missing target or a
 * condition that cannot hold its parameter. Nothing here keeps the values of a single animator;
 * AnimatorLayerRun uses the indexes given here to look up its own arrays.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using Engine.Content;
using Engine.Drawing;

namespace Engine.Motion.States;

/// <summary>A controller whose names have been resolved. All its animators share it.</summary>
internal sealed class AnimatorGraph
{
    private readonly string _asset;
    /// <summary>
    /// Both maps lead to an index in Parameters, which is also the number that conditions and the
    /// By fields of a state carry.
    /// </summary>
    private readonly Dictionary<string, int> _byName = [];
    private readonly Dictionary<int, int> _byHash = [];
    /// <summary>
    /// Names already warned about, so that a lookup repeated in every frame does not fill the log.
    /// </summary>
    private readonly HashSet<string> _missed = [];

    public AnimatorGraph(AnimatorController controller)
    {
        _asset = controller.AssetName;
        // The order of these four loops sets the parameter indexes: floats, ints, bools, then
        // triggers. All values are kept as floats, with a bool as 1 or 0.
        foreach (var (name, value) in controller.Floats)
        {
            AddParameter(name, AnimatorParameterKind.Float, value);
        }
        foreach (var (name, value) in controller.Ints)
        {
            AddParameter(name, AnimatorParameterKind.Int, value);
        }
        foreach (var (name, value) in controller.Bools)
        {
            AddParameter(name, AnimatorParameterKind.Bool, value ? 1 : 0);
        }
        foreach (var name in controller.Triggers)
        {
            AddParameter(name, AnimatorParameterKind.Trigger, 0);
        }
        // Must come after the parameters, since building a layer looks them up by name and reads
        // their kind.
        Layers = [.. controller.Layers.ConvertAll(layer => new Layer(this, layer))];
    }

    public List<AnimatorParameterInfo> Parameters { get; } = [];

    public List<AnimationClip> Clips { get; } = [];

    public Layer[] Layers { get; }

    /// <summary>-1 when there is none of that name, which is said once.</summary>
    public int Find(string parameter)
    {
        if (_byName.TryGetValue(parameter, out var index))
        {
            return index;
        }
        if (_missed.Add(parameter))
        {
            EngineLog.Warning($"{_asset} has no parameter \"{parameter}\".");
        }
        return -1;
    }

    public bool Has(string parameter) => _byName.ContainsKey(parameter);

    /// <summary>
    /// Unlike the search by name, this one gives -1 without a warning, as a hash has no name to
    /// show.
    /// </summary>
    public int Find(int parameterHash) => _byHash.GetValueOrDefault(parameterHash, -1);

    private void AddParameter(string name, AnimatorParameterKind kind, float value)
    {
        // Parameters.Count is the index the new entry is about to get. Of two parameters with one
        // name the first stays, even if their kinds differ, and the second takes up no index.
        if (!_byName.TryAdd(name, Parameters.Count))
        {
            Report($"there are two parameters \"{name}\"");
            return;
        }
        var hash = Animator.Hash(name);
        _byHash[hash] = Parameters.Count;
        Parameters.Add(new AnimatorParameterInfo(name, hash, kind, value));
    }

    /// <summary>
    /// Resolves a name at build time. An empty name means that none is wanted and gives -1 in
    /// silence; an unknown one gives -1 too but is reported with the place that uses it.
    /// </summary>
    private int Need(string parameter, string where)
    {
        if (parameter.Length == 0)
        {
            return -1;
        }
        if (!_byName.TryGetValue(parameter, out var index))
        {
            Report($"{where} names a parameter \"{parameter}\" that there is not");
            return -1;
        }
        return index;
    }

    /// <summary>
    /// Keeps each living clip once, in the order in which the states and their blend points first
    /// name it.
    /// </summary>
    private void Collect(AnimationClip? clip)
    {
        if (Alive(clip) && !Clips.Contains(clip))
        {
            Clips.Add(clip);
        }
    }

    private void Report(string problem) => ContentProblems.Report(ContentException.Line(_asset, null, null, problem));

    /// <summary>A state or a group of them.</summary>
    public abstract class Node
    {
        protected Node(Machine? parent, string name)
        {
            (Parent, Name) = (parent, name);
            // The root machine bears the layer's name, so paths start with it: state "Run" in
            // group "Move" of layer "Base" becomes "Base.Move.Run".
            Path = parent is null ? name : $"{parent.Path}.{name}";
            (Hash, PathHash) = (Animator.Hash(name), Animator.Hash(Path));
        }

        public Machine? Parent { get; }
        public string Name { get; }
        public string Path { get; }
        public int Hash { get; }
        public int PathHash { get; }

        /// <summary>
        /// Climbs from the parent, so a machine does not count as being in itself, while a state
        /// counts as in each group around it up to the root.
        /// </summary>
        public bool IsIn(Machine machine)
        {
            for (var at = Parent; at is not null; at = at.Parent)
            {
                if (at == machine)
                {
                    return true;
                }
            }
            return false;
        }
    }

    public sealed class Machine(Machine? parent, AnimatorMachine source) : Node(parent, source.Name)
    {
        public AnimatorMachine Source { get; } = source;
        /// <summary>
        /// The place in Layer.Machines. A group is numbered before the groups inside it, and
        /// AnimatorLayerRun relies on this to leave inner groups first.
        /// </summary>
        public int Index { get; set; }
        public Transition[] Entry { get; set; } = [];
        public Transition[] FromAny { get; set; } = [];
        /// <summary>
        /// Null when the group holds neither states nor groups, or when the name it gives was not
        /// found.
        /// </summary>
        public Node? Default { get; set; }
    }

    public sealed class State(Machine parent, AnimatorState source) : Node(parent, source.Name)
    {
        public AnimatorState Source { get; } = source;
        public int Index { get; set; }

        /// <summary>The state's own transitions, after those of its groups.</summary>
        public Transition[] Transitions { get; set; } = [];

        /// <summary>
        /// These four are parameter indexes, or -1 where the state names no parameter or an unknown
        /// one.
        /// </summary>
        public int SpeedBy { get; set; }
        public int StartBy { get; set; }
        public int TimeBy { get; set; }
        public int BlendBy { get; set; }
    }

    public sealed record Transition(AnimatorTransition Source, Node To, Condition[] Conditions, bool HasTrigger, bool IsFromAny);

    public enum Test
    {
        Trigger,
        On,
        Off,
        Greater,
        Less,
        Equal,
        NotEqual,
    }

    public readonly record struct Condition(int Parameter, Test Test, float Value)
    {
        /// <summary>
        /// Works on the float form of each kind, so On holds for any value but 0. Equal and
        /// NotEqual compare exactly, without tolerance.
        /// </summary>
        public bool IsMet(float value) => Test switch
        {
            Test.Trigger or Test.On => value != 0,
            Test.Off => value == 0,
            Test.Greater => value > Value,
            Test.Less => value < Value,
            Test.Equal => value == Value,
            _ => value != Value,
        };
    }

    public sealed class Layer
    {
        private readonly AnimatorGraph _graph;

        /// <summary>
        /// Works in two passes: Add creates all groups and states, and only then are transitions
        /// connected, because one may lead to a node that comes later in the source.
        /// </summary>
        public Layer(AnimatorGraph graph, AnimatorLayer source)
        {
            _graph = graph;
            Source = source;
            Root = new Machine(null, source);
            Add(Root);
            foreach (var machine in Machines)
            {
                machine.Entry = Connect(machine.Source.Entry, machine);
                machine.FromAny = Connect(machine.Source.FromAny, machine, isFromAny: true);
                machine.Default = machine.Source.Default.Length > 0 ? Find(machine.Source.Default, machine) : FirstIn(machine);
            }
            foreach (var state in States)
            {
                var transitions = new List<Transition>(Connect(state.Source.Transitions, state));
                // Walks outwards and inserts at the front, so the outermost group ends up first.
                // For "Base.Move.Run" the order is the FromAny of Base, that of Move, then the
                // state's own, and the first open one is taken.
                for (var machine = state.Parent; machine is not null; machine = machine.Parent)
                {
                    transitions.InsertRange(0, machine.FromAny);
                }
                state.Transitions = [.. transitions];
            }
        }

        public AnimatorLayer Source { get; }
        public Machine Root { get; }
        public List<Machine> Machines { get; } = [];
        public List<State> States { get; } = [];

        /// <summary>
        /// Accepts the hash of a bare name or of a full path. Where groups share a state name, the
        /// bare name gives the state added first, so use the path to tell them apart.
        /// </summary>
        public State? FindState(int hash) => States.Find(state => state.Hash == hash || state.PathHash == hash);

        /// <summary>
        /// Adds the machine, then its own states, then its inner groups one by one, each with all
        /// that it holds. Index must equal the place in the list at the moment of adding.
        /// </summary>
        private void Add(Machine machine)
        {
            machine.Index = Machines.Count;
            Machines.Add(machine);
            foreach (var source in machine.Source.States)
            {
                var where = $"state \"{source.Name}\"";
                var state = new State(machine, source)
                {
                    Index = States.Count,
                    SpeedBy = _graph.Need(source.SpeedBy, where),
                    StartBy = _graph.Need(source.StartBy, where),
                    TimeBy = _graph.Need(source.TimeBy, where),
                    BlendBy = source.Blend is null ? -1 : _graph.Need(source.Blend.By, where),
                };
                States.Add(state);
                _graph.Collect(source.Clip);
                foreach (var point in source.Blend?.Points ?? [])
                {
                    _graph.Collect(point.Clip);
                }
            }
            foreach (var source in machine.Source.Machines)
            {
                Add(new Machine(machine, source));
            }
        }

        /// <summary>
        /// Prefers a state directly in the group and falls back to the first group directly inside
        /// it, which then chooses its own beginning.
        /// </summary>
        private Node? FirstIn(Machine machine)
            => (Node?)States.Find(state => state.Parent == machine) ?? Machines.Find(inner => inner.Parent == machine);

        private Transition[] Connect(List<AnimatorTransition> sources, Node from, bool isFromAny = false)
        {
            var transitions = new List<Transition>();
            foreach (var source in sources)
            {
                // A transition without a known target is left out, Find having reported it. Names
                // are looked up from the group itself, or from the group around it when the source
                // is a state, which has a parent by construction.
                if (Find(source.To, from as Machine ?? from.Parent!) is { } to)
                {
                    var conditions = Read(source.When, from);
                    transitions.Add(new Transition(source, to, conditions, Array.Exists(conditions, static condition => condition.Test == Test.Trigger), isFromAny));
                }
            }
            return [.. transitions];
        }

        // The nearest one of that name: in the same group, then in those around it, then anywhere in the layer.
        private Node? Find(string name, Machine from)
        {
            for (var around = from; around is not null; around = around.Parent)
            {
                if (FindIn(around, name) is { } near)
                {
                    return near;
                }
            }
            // Takes a bare name, a full path or the tail of one: "Move.Run" fits "Base.Move.Run".
            // The leading dot keeps "Run" from fitting "Base.Overrun".
            bool Fits(Node node) => node.Name == name || node.Path == name || node.Path.EndsWith("." + name, StringComparison.Ordinal);
            var found = (Node?)States.Find(Fits) ?? Machines.Find(Fits);
            if (found is null)
            {
                _graph.Report($"there is no state \"{name}\" to go to from \"{from.Path}\"");
            }
            return found;
        }

        /// <summary>
        /// Looks at direct children only; a state wins over a group of the same name.
        /// </summary>
        private Node? FindIn(Machine machine, string name)
            => (Node?)States.Find(state => state.Parent == machine && state.Name == name) ?? Machines.Find(inner => inner.Parent == machine && inner.Name == name);

        /// <summary>
        /// Reads conditions joined by " and ", each of which must be one word or three parted by
        /// spaces. "Speed &gt; 0.5" gives Greater with 0.5, but "Speed&gt;0.5" is a single word and
        /// is reported as an unknown parameter.
        /// </summary>
        private Condition[] Read(string when, Node from)
        {
            if (string.IsNullOrWhiteSpace(when))
            {
                return [];
            }
            var conditions = new List<Condition>();
            foreach (var part in when.Split(" and ", StringSplitOptions.TrimEntries))
            {
                var words = part.Split(' ', StringSplitOptions.RemoveEmptyEntries);
                var isOff = part.StartsWith('!');
                var name = words[0].TrimStart('!');
                var parameter = _graph.Need(name, $"a way out of \"{from.Path}\"");
                if (parameter < 0)
                {
                    // Better never taken than always.
                    conditions.Add(new Condition(-1, Test.On, 0));
                    continue;
                }
                // A lone name tests a trigger as Trigger and any other kind as On. With "!" it
                // becomes Off even for a trigger, so such a condition does not set HasTrigger.
                var test = words.Length == 1
                    ? isOff ? Test.Off : _graph.Parameters[parameter].Kind == AnimatorParameterKind.Trigger ? Test.Trigger : Test.On
                    : words[1] switch { ">" => Test.Greater, "<" => Test.Less, "==" => Test.Equal, "!=" => Test.NotEqual, _ => (Test?)null };
                var value = 0f;
                // Two words or more than three are refused, as is an unknown sign. The invariant
                // culture reads "0.5" alike on machines that write decimals with a comma.
                if (test is null || words.Length is not (1 or 3) || (words.Length == 3 && !float.TryParse(words[2], NumberStyles.Float, CultureInfo.InvariantCulture, out value)))
                {
                    _graph.Report($"\"{part}\" is no condition: write \"Wave\", \"!IsOpen\" or \"Speed > 0.5\" with >, <, == or !=");
                    // Kept in the list rather than skipped, or the transition would open on its
                    // remaining conditions alone.
                    conditions.Add(new Condition(-1, Test.On, 0));
                    continue;
                }
                conditions.Add(new Condition(parameter, test.Value, value));
            }
            return [.. conditions];
        }
    }
}
