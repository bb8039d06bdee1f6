/*
 * Runs the states of one layer for one animator. Step moves the playing states on, ends a fade
 * that is due and follows a transition; Mix, CallEvents and TellShown then work from what it left
 * behind. All changes of state go through Switch, Go or EndTransition, which first put the fields
 * in order, then raise _changes and only then call behaviours. Since a behaviour or event may
 * change the state in the middle of any of this, callers compare _changes with an earlier copy and
 * stop when it differs.
 */
using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Motion.States;

/// <summary>One layer of one animator: the state it is in, the one it is on its way to, and the clips they play.</summary>
internal sealed class AnimatorLayerRun
{
    private readonly Animator _animator;
    private readonly AnimatorValues _values;
    private readonly AnimatorGraph.Layer _layer;
    private readonly int _index;
    /// <summary>
    /// Indexed by State.Index, and _ofMachines and _isInMachine by Machine.Index. The graph is
    /// shared, so each run holds its own copies of the behaviours.
    /// </summary>
    private readonly AnimatorStateBehaviour[][] _ofStates;
    private readonly AnimatorStateBehaviour[][] _ofMachines;
    /// <summary>
    /// Marks the groups that were told of being entered and not yet of being left.
    /// </summary>
    private readonly bool[] _isInMachine;
    private HashSet<Transform>? _mask;

    private PlayingState _current;
    private PlayingState _next;

    // A state that was on its way in when another took its place; only its looks are left.
    private PlayingState _dropped;
    private float _droppedWeight;

    /// <summary>
    /// Seconds since the present fade began, with _fade as its full length; both matter only while
    /// _next has a state.
    /// </summary>
    private float _faded;
    private float _fade;

    // Goes up with each change of state, perhaps from a behaviour's own call: the step that is running then stops.
    private int _changes;
    private bool _isOver;

    public AnimatorLayerRun(Animator animator, AnimatorValues values, int index)
    {
        (_animator, _values, _layer, _index) = (animator, values, values.Graph.Layers[index], index);
        // The first layer starts at full weight whatever its source says, though the property can
        // still change it.
        Weight = index == 0 ? 1 : _layer.Source.Weight;
        _ofStates = [.. _layer.States.ConvertAll(static state => Copy(state.Source.Behaviours))];
        _ofMachines = [.. _layer.Machines.ConvertAll(static machine => Copy(machine.Source.Behaviours))];
        _isInMachine = new bool[_ofMachines.Length];
    }

    public float Weight { get; set; }

    public bool IsInTransition => _next.State is not null;

    public AnimatorStateInfo Current => _current.Info;

    /// <summary>Empty outside transitions.</summary>
    public AnimatorStateInfo Next => _next.Info;

    public void CollectBehaviours<T>(List<T> into)
    {
        foreach (var group in (ReadOnlySpan<AnimatorStateBehaviour[][]>)[_ofMachines, _ofStates])
        {
            foreach (var behaviours in group)
            {
                foreach (var behaviour in behaviours)
                {
                    if (behaviour is T wanted)
                    {
                        into.Add(wanted);
                    }
                }
            }
        }
    }

    public bool Has(int stateHash) => _layer.FindState(stateHash) is not null;

    /// <summary>Goes there at once. Without a time, a state that is playing already just goes on, unless it is over.</summary>
    public void Play(int stateHash, float? time)
    {
        if (_layer.FindState(stateHash) is not { } state)
        {
            return;
        }
        // Already fading to this state, so the fade is cut short and the state keeps the time it
        // has reached.
        if (time is null && _next.State == state)
        {
            EndTransition();
            return;
        }
        // A looping state, or one not yet at 1, goes on. One that has played to its end falls
        // through and starts again.
        if (time is null && _current.State == state && !IsInTransition && (_current.IsLooping || _current.Time < 1))
        {
            return;
        }
        Switch(state, time ?? StartOf(state, 0));
    }

    public void CrossFade(int stateHash, float seconds, float? time)
    {
        if (_layer.FindState(stateHash) is { } state)
        {
            Go(state, seconds, time ?? StartOf(state, 0));
        }
    }

    /// <summary>Moves on, tells the behaviours, and takes a way out if one is open.</summary>
    public void Step(float seconds)
    {
        // Compared after each round of calls below; a difference means that a behaviour has
        // already moved the layer elsewhere.
        var changes = _changes;
        if (_current.State is null)
        {
            // The first step only finds where the layer begins and advances nothing. If no state
            // can be reached, _current stays empty and the next step tries again.
            if (Arrive(_layer.Root) is not { } first || changes != _changes)
            {
                return;
            }
            Switch(first, StartOf(first, 0));
        }
        else
        {
            _current.Advance(seconds);
            _next.Advance(seconds);
            _dropped.Advance(seconds);
            Tell(_current, static (behaviour, animator, info, layer) => behaviour.OnStateUpdated(animator, info, layer));
            if (changes == _changes)
            {
                Tell(_next, static (behaviour, animator, info, layer) => behaviour.OnStateUpdated(animator, info, layer));
            }
            if (changes != _changes)
            {
                return;
            }
            _faded += seconds;
            if (IsInTransition && _faded >= _fade)
            {
                EndTransition();
            }
        }
        // Taken anew, since Switch and EndTransition above raise the counter themselves.
        changes = _changes;
        // Arrive tells group behaviours, which may change the state, so the counter is checked
        // after it and before the fade starts.
        if (!_isOver && FindWayOut() is { } way && Arrive(way.To) is { } to && changes == _changes)
        {
            Go(to, way.Source.Fade, StartOf(to, way.Source.StartAt));
        }
    }

    /// <summary>Mixes the pose of this layer over those before it.</summary>
    public void Mix(Pose pose)
    {
        if (Weight <= 0)
        {
            return;
        }
        // The three weights add up to 1. Halfway through a fade next is 0.5; with a dropped weight
        // of 0.25, current gets 0.75 × 0.5 = 0.375 and dropped 0.25 × 0.5 = 0.125.
        var next = IsInTransition ? Maths.SmoothStep(0, 1, _fade > 0 ? _faded / _fade : 1) : 0;
        var dropped = _dropped.State is null ? 0 : _droppedWeight;
        _current.Mix(pose, (1 - dropped) * (1 - next));
        _dropped.Mix(pose, dropped * (1 - next));
        _next.Mix(pose, next);
        if (_layer.Source.Mask.Count > 0)
        {
            // Looked up at the first mix that needs it and kept until Rebind. Without a mask in
            // the source it stays null.
            _mask ??= pose.FindMask(_layer.Source.Mask);
        }
        pose.EndLayer(Weight, _layer.Source.IsAdditive, _mask);
    }

    /// <summary>Calls the events that the clips have passed since the last step.</summary>
    public void CallEvents()
    {
        var changes = _changes;
        CallEvents(_current);
        if (changes == _changes)
        {
            CallEvents(_next);
        }
        if (changes == _changes)
        {
            // Cleared once the events at the very start have had their turn. If a handler changed
            // the state, the flags are left alone, as they may belong to another state by now.
            _current.IsFresh = _next.IsFresh = false;
        }
    }

    /// <summary>After the pose is there to be seen.</summary>
    public void TellShown()
    {
        var changes = _changes;
        Tell(_current, static (behaviour, animator, info, layer) => behaviour.OnStateMoved(animator, info, layer));
        if (changes == _changes)
        {
            Tell(_current, static (behaviour, animator, info, layer) => behaviour.OnStateIkPassed(animator, info, layer));
        }
    }

    /// <summary>The bones are looked for anew.</summary>
    public void Rebind() => _mask = null;

    public void End()
    {
        // Stops a Step or event round that is still running further up the call stack; _isOver
        // then keeps Step from taking a way out.
        _changes++;
        _isOver = true;
        var behaviours = new List<AnimatorStateBehaviour>();
        CollectBehaviours(behaviours);
        foreach (var behaviour in behaviours)
        {
            Guard.Run(behaviour, static b => b.OnDestroyed());
        }
    }

    private static AnimatorStateBehaviour[] Copy(List<AnimatorStateBehaviour> behaviours) => [.. behaviours.ConvertAll(Cloner.CopyRecord)];

    /// <summary>
    /// The state's own start parameter outranks the time given here. Play and CrossFade skip this
    /// method when their caller names a time.
    /// </summary>
    private float StartOf(AnimatorGraph.State state, float given) => state.StartBy >= 0 ? _values[state.StartBy] : given;

    /// <summary>
    /// Gives the first open way in the order the graph laid down. It looks at the ways of _current
    /// even during a fade, and asks _values last, when all else already holds.
    /// </summary>
    private AnimatorGraph.Transition? FindWayOut()
    {
        foreach (var way in _current.State!.Transitions)
        {
            // Only a trigger that is heard in every state breaks into a transition, so that a touch is answered at once.
            // And a state is left for itself only by a trigger, or it would begin anew in every step.
            if ((way.HasTrigger ? way.IsFromAny || !IsInTransition : way.To != _current.State && !IsInTransition)
                && IsLateEnough(way.Source.After) && _values.Use(way))
            {
                return way;
            }
        }
        return null;
    }

    // In a state that loops the moment comes in each round, and is gone again.
    private bool IsLateEnough(float after)
    {
        if (after < 0)
        {
            return true;
        }
        // An after above 1 counts whole rounds: 2.5 is reached halfway through the third round,
        // and stays reached.
        if (!_current.IsLooping || after > 1)
        {
            return _current.Time >= after;
        }
        // True in the step that crosses the moment. With after 0.75, going from 0.7 to 0.8 lifts
        // the floor from -1 to 0; going on to 0.9 leaves it at 0. The second part catches a fresh
        // state that begins exactly there.
        return Math.Floor(_current.Time - after) > Math.Floor(_current.Before - after) || (_current.IsFresh && _current.Time == after);
    }

    // Tells the groups that are entered on the way and lets each choose where it begins.
    private AnimatorGraph.State? Arrive(AnimatorGraph.Node? at)
    {
        // Groups that lead to each other for ever lead nowhere.
        for (var steps = 0; at is not null && steps < 20; steps++)
        {
            if (at is AnimatorGraph.State state)
            {
                // Needed when a transition leads straight to a state inside a group, whose groups
                // were not passed on the way.
                EnterMachine(state.Parent);
                return state;
            }
            var machine = (AnimatorGraph.Machine)at;
            EnterMachine(machine);
            // The first entry transition that opens wins, otherwise the default. A group with
            // neither ends the search with null.
            at = Array.Find(machine.Entry, _values.Use)?.To ?? machine.Default;
        }
        return null;
    }

    private void EnterMachine(AnimatorGraph.Machine? machine)
    {
        // The layer itself is no group to be told of.
        if (machine?.Parent is null || _isInMachine[machine.Index])
        {
            return;
        }
        // Outer groups are told before inner ones. The mark is set before the calls, so a
        // behaviour that changes the state does not get the same group entered twice.
        EnterMachine(machine.Parent);
        _isInMachine[machine.Index] = true;
        foreach (var behaviour in _ofMachines[machine.Index])
        {
            Guard.Run(behaviour, (_animator, machine.PathHash), static (b, with) => b.OnMachineEntered(with._animator, with.PathHash));
        }
    }

    private void LeaveMachines()
    {
        // Backwards, because inner groups have the higher indexes and should be told first. A
        // group stays entered while _current or _next is in it, so both must be up to date before
        // this runs.
        for (var i = _isInMachine.Length - 1; i >= 0; i--)
        {
            var machine = _layer.Machines[i];
            if (_isInMachine[i] && _current.State?.IsIn(machine) != true && _next.State?.IsIn(machine) != true)
            {
                _isInMachine[i] = false;
                foreach (var behaviour in _ofMachines[i])
                {
                    Guard.Run(behaviour, (_animator, machine.PathHash), static (b, with) => b.OnMachineExited(with._animator, with.PathHash));
                }
            }
        }
    }

    private void Go(AnimatorGraph.State to, float seconds, float time)
    {
        if (seconds <= 0 || _current.State is null)
        {
            Switch(to, time);
            return;
        }
        var left = _next;
        // A fade broken off leaves its target as a look of fixed weight: stopped at 0.1 of 0.4
        // seconds, it keeps about 0.16. A state dropped earlier is replaced.
        if (IsInTransition)
        {
            (_dropped, _droppedWeight) = (_next, Maths.SmoothStep(0, 1, _faded / _fade));
        }
        _next = new PlayingState(to, time, _animator, _values);
        (_faded, _fade) = (0, seconds);
        var changes = ++_changes;
        Exit(left);
        // An exit hook may have chosen another state, in which case this one has lost its place
        // and must not be entered.
        if (changes == _changes)
        {
            Enter(ref _next);
        }
    }

    private void Switch(AnimatorGraph.State to, float time)
    {
        var (current, next) = (_current, _next);
        _current = new PlayingState(to, time, _animator, _values);
        // Cleared before any hook runs, so that behaviours already see the layer without its old
        // fade.
        _next = _dropped = default;
        var changes = ++_changes;
        Exit(next);
        Exit(current);
        if (changes == _changes)
        {
            Enter(ref _current);
        }
    }

    private void EndTransition()
    {
        var left = _current;
        _current = _next;
        _next = _dropped = default;
        _changes++;
        // No enter call follows, since the state now current was entered when its fade began.
        Exit(left);
    }

    private void Enter(ref PlayingState playing)
    {
        // Needs the field by reference: on a copy the mark would be lost, and Exit would later
        // skip the exit hooks.
        playing.IsEntered = true;
        Tell(playing, static (behaviour, animator, info, layer) => behaviour.OnStateEntered(animator, info, layer));
    }

    // All behaviours are called, even if one of them changes the state.
    private void Exit(in PlayingState left)
    {
        if (left.State is null)
        {
            return;
        }
        if (left.IsEntered)
        {
            var info = left.Info;
            foreach (var behaviour in _ofStates[left.State.Index])
            {
                Guard.Run(behaviour, (_animator, info, _index), static (b, with) => b.OnStateExited(with._animator, with.info, with._index));
            }
        }
        LeaveMachines();
    }

    /// <summary>
    /// Stops as soon as a hook changes the state, so later behaviours hear nothing of a state that
    /// is gone. An exception is logged and the next behaviour still gets its turn.
    /// </summary>
    private void Tell(in PlayingState playing, Action<AnimatorStateBehaviour, Animator, AnimatorStateInfo, int> hook)
    {
        if (playing.State is not { } state || _ofStates[state.Index] is not { Length: > 0 } behaviours)
        {
            return;
        }
        var info = playing.Info;
        var changes = _changes;
        for (var i = 0; i < behaviours.Length && changes == _changes; i++)
        {
            try
            {
                hook(behaviours[i], _animator, info, _index);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, _animator);
            }
        }
    }

    private void CallEvents(in PlayingState playing)
    {
        if (playing.State is null || (playing.Before == playing.Time && !playing.IsFresh) || playing.Clip is not { Events.Count: > 0, Length: > 0 } played)
        {
            return;
        }
        // Copied because playing refers to a field that a handler may replace during the loop.
        var (from, to, isFresh) = (playing.Before, playing.Time, playing.IsFresh);
        var isForward = to >= from;
        // Times count rounds of the clip. From 0.9 to 2.1 in a loop, rounds 0 to 2 are searched,
        // and an event at half the clip is called once, at 1.5.
        var (firstRound, lastRound) = playing.IsLooping ? ((int)Math.Floor(Math.Min(from, to)), (int)Math.Floor(Math.Max(from, to))) : (0, 0);
        var changes = _changes;
        for (var i = 0; i <= lastRound - firstRound; i++)
        {
            // When time runs backwards, both the rounds and the events within them are taken from
            // the end.
            var round = isForward ? firstRound + i : lastRound - i;
            for (var e = 0; e < played.Events.Count; e++)
            {
                var marked = played.Events[isForward ? e : played.Events.Count - 1 - e];
                double at = round + marked.Time / played.Length;
                // The starting point is left out because the step before included it as its end. A
                // fresh state had no such step, so an event exactly at its start is let in.
                if ((isFresh && at == from) || (isForward ? at > from && at <= to : at < from && at >= to))
                {
                    _animator.CallEvent(marked, playing.Info);
                    if (changes != _changes)
                    {
                        return;
                    }
                }
            }
        }
    }
}
