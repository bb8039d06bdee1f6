/*
 * Runs the states of one layer: moves their time on, chooses transitions, tells the behaviours and
 * adds the clips to a pose. Step advances the current and the incoming state, ends a fade that is
 * over and then takes at most one way out, through Arrive and Go; Play and CrossFade come to the
 * same Go and Switch from outside. Mix, CallEvents and TellShown work on the times that Step has
 * left, so events have to be called before the next Step. Behaviours and clip events may change
 * the state in the middle of a call, so each change raises _changes, and a step or loop that finds
 * it raised breaks off.
 */
using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Motion;

/// <summary>One layer of one animator: the state it is in, the one it is on its way to, and the clips they play.</summary>
internal sealed class AnimatorLayerRun
{
    private readonly Animator _animator;
    private readonly AnimatorGraph.Layer _layer;
    private readonly int _index;
    /// <summary>
    /// This animator's own copies, looked up by State.Index, so that index has to be the state's
    /// place in the layer's list. The same goes for the groups below.
    /// </summary>
    private readonly AnimatorStateBehaviour[][] _ofStates;
    private readonly AnimatorStateBehaviour[][] _ofMachines;
    /// <summary>
    /// Groups whose entry has been told and whose exit hasn't; a move between two states of one
    /// group therefore tells neither.
    /// </summary>
    private readonly bool[] _isInMachine;
    /// <summary>
    /// Found at the first Mix, as it takes a pose to find bones. Stays null for a layer that names
    /// none.
    /// </summary>
    private HashSet<Transform>? _mask;

    private Playing _current;
    private Playing _next;

    // One that was on its way in when another took its place; only its looks are left.
    private Playing _dropped;
    /// <summary>
    /// The share it had reached when it was replaced, 0 to 1. It stays fixed while the newer fade
    /// covers it.
    /// </summary>
    private float _droppedWeight;

    /// <summary>
    /// Seconds since the fade began, and below it the seconds it lasts. Whether there is a fade at
    /// all is told by _next alone; outside of one these values mean nothing.
    /// </summary>
    private float _faded;
    private float _fade;

    // Goes up with each change of state, perhaps from a behaviour's own call: the step that is running then stops.
    private int _changes;

    /// <summary>A state while it plays.</summary>
    private struct Playing
    {
        public AnimatorGraph.State? State;

        /// <summary>Rounds.</summary>
        public double Time;

        /// <summary>
        /// The time before the last step. Marks and exit moments between this and Time are those
        /// just passed.
        /// </summary>
        public double Before;

        /// <summary>What is marked exactly where it began is still to come.</summary>
        public bool IsFresh;

        /// <summary>
        /// Set right before the entry is told. A state that is replaced before that moment never
        /// heard of its entry, so it isn't told of an exit.
        /// </summary>
        public bool IsEntered;
        public float Length;
        public bool IsLooping;
    }

    public AnimatorLayerRun(Animator animator, AnimatorGraph.Layer layer, int index)
    {
        (_animator, _layer, _index) = (animator, layer, index);
        Weight = index == 0 ? 1 : layer.Source.Weight;
        _ofStates = [.. layer.States.ConvertAll(static state => Copy(state.Source.Behaviours))];
        _ofMachines = [.. layer.Machines.ConvertAll(static machine => Copy(machine.Source.Behaviours))];
        _isInMachine = new bool[_ofMachines.Length];
    }

    public float Weight { get; set; }

    public bool IsInTransition => _next.State is not null;

    /// <summary>
    /// With no state this is the default value: the hashes are 0 and the name is null.
    /// </summary>
    public AnimatorStateInfo Current => InfoOf(_current);

    /// <summary>Nothing outside transitions.</summary>
    public AnimatorStateInfo Next => InfoOf(_next);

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
        // It is on its way in already: the rest of the fade is skipped, and it keeps its time and
        // isn't entered a second time.
        if (time is null && _next.State == state)
        {
            EndTransition();
            return;
        }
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
        var changes = _changes;
        if (_current.State is null)
        {
            // Entering groups calls behaviours, and one of them may play a state itself. That
            // choice then stands, and the one found here is dropped.
            if (Arrive(_layer.Root) is not { } first || changes != _changes)
            {
                return;
            }
            Switch(first, StartOf(first, 0));
        }
        else
        {
            Advance(ref _current, seconds);
            Advance(ref _next, seconds);
            Advance(ref _dropped, seconds);
            Tell(_current, static (behaviour, animator, info, layer) => behaviour.OnStateUpdated(animator, info, layer));
            if (changes == _changes)
            {
                Tell(_next, static (behaviour, animator, info, layer) => behaviour.OnStateUpdated(animator, info, layer));
            }
            if (changes != _changes)
            {
                // The rest of the step belonged to states that have been replaced; a fade begun by
                // a behaviour isn't charged with these seconds.
                return;
            }
            _faded += seconds;
            if (IsInTransition && _faded >= _fade)
            {
                EndTransition();
            }
        }
        // Read anew, because Switch and EndTransition above have raised it. From here on only a
        // change made by a behaviour within Arrive counts.
        changes = _changes;
        if (FindWayOut() is { } way && Arrive(way.To) is { } to && changes == _changes)
        {
            Go(to, way.Source.Fade, StartOf(to, way.Source.StartAt));
        }
    }

    /// <summary>Mixes what it shows over the layers before it.</summary>
    public void Mix(Pose pose)
    {
        if (Weight <= 0)
        {
            return;
        }
        var next = IsInTransition ? Maths.SmoothStep(0, 1, _fade > 0 ? _faded / _fade : 1) : 0;
        var dropped = _dropped.State is null ? 0 : _droppedWeight;
        // The three shares add up to 1. With 0.5 for the dropped one and 0.2 for the next, the
        // current gets 0.5 * 0.8 = 0.4, the dropped 0.4 and the next 0.2.
        Mix(pose, _current, (1 - dropped) * (1 - next));
        Mix(pose, _dropped, dropped * (1 - next));
        Mix(pose, _next, next);
        if (_layer.Source.Mask.Count > 0)
        {
            _mask ??= pose.FindMask(_layer.Source.Mask);
        }
        pose.EndLayer(Weight, _layer.Source.IsAdditive, _mask);
    }

    /// <summary>Calls what the clips have marked on the way since the last step.</summary>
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
            // Only when nothing has changed: a state that an event has just started must stay
            // fresh, or marks at its very beginning would be lost.
            _current.IsFresh = _next.IsFresh = false;
        }
    }

    /// <summary>After the pose is there to be seen.</summary>
    public void TellShown()
    {
        var changes = _changes;
        // Only the current state hears this; one that is still fading in has to wait until it has
        // taken over.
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
        // Stops loops that are still telling behaviours, should this be called from one of them.
        // No exits are told here.
        _changes++;
        var behaviours = new List<AnimatorStateBehaviour>();
        CollectBehaviours(behaviours);
        foreach (var behaviour in behaviours)
        {
            Guard.Run(behaviour, static b => b.OnDestroyed());
        }
    }

    private static AnimatorStateBehaviour[] Copy(List<AnimatorStateBehaviour> behaviours) => [.. behaviours.ConvertAll(Cloner.CopyRecord)];

    private AnimatorStateInfo InfoOf(in Playing playing)
        => playing.State is { } state ? new(state.Name, state.Hash, state.PathHash, (float)playing.Time, playing.Length, SpeedOf(state), playing.IsLooping) : default;

    /// <summary>
    /// A negative index means that no parameter is set; StartBy, TimeBy and BlendBy follow the same
    /// rule.
    /// </summary>
    private float SpeedOf(AnimatorGraph.State state) => state.Source.Speed * (state.SpeedBy >= 0 ? _animator.GetValue(state.SpeedBy) : 1);

    private float StartOf(AnimatorGraph.State state, float given) => state.StartBy >= 0 ? _animator.GetValue(state.StartBy) : given;

    private void Advance(ref Playing playing, float seconds)
    {
        if (playing.State is not { } state)
        {
            return;
        }
        // Measured in every step, since a blend parameter or an exchanged clip can alter the
        // length while the state plays.
        Measure(ref playing);
        playing.Before = playing.Time;
        if (state.TimeBy >= 0)
        {
            playing.Time = _animator.GetValue(state.TimeBy);
            return;
        }
        // Seconds become rounds: 0.5 seconds at speed 2 in a clip of 4 seconds add 0.25. Measure
        // never leaves a length of 0, so the division holds.
        playing.Time += seconds * SpeedOf(state) / playing.Length;
    }

    // How long a round is, and whether another follows. A blend takes the clips it shows by their shares.
    private void Measure(ref Playing playing)
    {
        var state = playing.State!;
        float length = 0;
        if (state.Source.Blend is { Points.Count: > 0 } blend)
        {
            var share = FindInBlend(state, blend, out var first, out var second);
            // Clips of 1 and 0.6 seconds with a share of 0.25 give 0.75 + 0.15 = 0.9 seconds.
            // Whether the blend loops is up to the first of the two.
            length = LengthOf(first, out playing.IsLooping) * (1 - share) + LengthOf(second, out _) * share;
        }
        else
        {
            length = LengthOf(state.Source.Clip, out playing.IsLooping);
        }
        playing.Length = length > 0 ? length : 1;
    }

    private float LengthOf(AnimationClip? clip, out bool isLooping)
    {
        var played = _animator.Replace(clip);
        isLooping = Alive(played) && played.IsLooping;
        return Alive(played) ? played.Length : 0;
    }

    /// <summary>
    /// Finds the two points around the parameter's value and returns the share of the second. It
    /// needs at least one point, sorted by At. With points at 0.3 and 1, a value of 0.65 gives both
    /// clips and a share of 0.5.
    /// </summary>
    private float FindInBlend(AnimatorGraph.State state, ClipBlend blend, out AnimationClip? first, out AnimationClip? second)
    {
        var value = state.BlendBy >= 0 ? _animator.GetValue(state.BlendBy) : 0;
        var next = 0;
        while (next < blend.Points.Count && blend.Points[next].At <= value)
        {
            next++;
        }
        // Below the first point or from the last one on, both ends are the same point, so any
        // share shows the same clip.
        var (from, to) = (blend.Points[Math.Max(0, next - 1)], blend.Points[Math.Min(next, blend.Points.Count - 1)]);
        (first, second) = (from.Clip, to.Clip);
        return Maths.InverseLerp(from.At, to.At, value);
    }

    private void Mix(Pose pose, in Playing playing, float weight)
    {
        if (playing.State is not { } state || weight <= 0)
        {
            return;
        }
        // A looping state takes the part within its round, so 2.25 shows 0.25 and -0.25 shows
        // 0.75. Any other holds its first or last picture.
        var ratio = (float)(playing.IsLooping ? playing.Time - Math.Floor(playing.Time) : Math.Clamp(playing.Time, 0, 1));
        if (state.Source.Blend is { Points.Count: > 0 } blend)
        {
            var share = FindInBlend(state, blend, out var first, out var second);
            Mix(pose, first, ratio, weight * (1 - share));
            Mix(pose, second, ratio, weight * share);
        }
        else
        {
            Mix(pose, state.Source.Clip, ratio, weight);
        }
    }

    private void Mix(Pose pose, AnimationClip? clip, float ratio, float weight)
    {
        if (_animator.Replace(clip) is { } played)
        {
            pose.Add(played, ratio, weight);
        }
    }

    /// <summary>
    /// Takes the first open way in list order. The animator is asked last, because a yes uses up
    /// triggers, and one must not be spent on a way that is closed for another reason.
    /// </summary>
    private AnimatorGraph.Transition? FindWayOut()
    {
        foreach (var way in _current.State!.Transitions)
        {
            // Only a trigger that is heard in every state breaks into a transition, so that a touch is answered at once.
            // And a state is left for itself only by a trigger, or it would begin anew in every step.
            if ((way.HasTrigger ? way.IsFromAny || !IsInTransition : way.To != _current.State && !IsInTransition)
                && IsLateEnough(way.Source.After) && _animator.Use(way))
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
        if (!_current.IsLooping || after > 1)
        {
            return _current.Time >= after;
        }
        // True in the step that crosses the moment: with 0.9, going from 1.85 to 1.95 lifts the
        // floor from 0 to 1. The second part catches a state that begins exactly there and has
        // crossed nothing yet.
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
                EnterMachine(state.Parent);
                return state;
            }
            var machine = (AnimatorGraph.Machine)at;
            EnterMachine(machine);
            // The first entry whose conditions hold decides; without one, the default does.
            at = Array.Find(machine.Entry, _animator.Use)?.To ?? machine.Default;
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
        // Outer groups hear of it before inner ones. The mark is set before the behaviours are
        // called, so a change of state made by one of them doesn't tell this group again.
        EnterMachine(machine.Parent);
        _isInMachine[machine.Index] = true;
        foreach (var behaviour in _ofMachines[machine.Index])
        {
            Guard.Run(behaviour, (_animator, machine.PathHash), static (b, with) => b.OnMachineEntered(with._animator, with.PathHash));
        }
    }

    private void LeaveMachines()
    {
        for (var i = _isInMachine.Length - 1; i >= 0; i--)
        {
            var machine = _layer.Machines[i];
            // A group counts as left only when neither the current nor the next state is in it, so
            // during a fade both sides keep theirs.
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
        // A fade is cut short by another: the state coming in keeps its present share as the
        // dropped one, so the picture doesn't jump. One dropped earlier is forgotten.
        if (IsInTransition)
        {
            (_dropped, _droppedWeight) = (_next, Maths.SmoothStep(0, 1, _faded / _fade));
        }
        _next = Start(to, time);
        (_faded, _fade) = (0, seconds);
        var changes = ++_changes;
        // The new state is in place before the exit is told, so that LeaveMachines spares the
        // groups they share. If a behaviour changes the state meanwhile, the entry below is left
        // out.
        Exit(left);
        if (changes == _changes)
        {
            Enter(ref _next);
        }
    }

    private void Switch(AnimatorGraph.State to, float time)
    {
        // Kept aside, as both fields are overwritten before their exits are told.
        var (current, next) = (_current, _next);
        _current = Start(to, time);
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
        // The whole record moves over, with its time and its entry already told, so the state
        // plays on without a second OnStateEntered.
        _current = _next;
        _next = _dropped = default;
        _changes++;
        Exit(left);
    }

    private Playing Start(AnimatorGraph.State state, double time)
    {
        var playing = new Playing { State = state, Time = time, Before = time, IsFresh = true };
        // Measured at once, so that the length is right in what the entry tells, before any step.
        Measure(ref playing);
        return playing;
    }

    private void Enter(ref Playing playing)
    {
        // Set before the call: a behaviour that leaves the state again from within its entry still
        // gets the exit.
        playing.IsEntered = true;
        Tell(playing, static (behaviour, animator, info, layer) => behaviour.OnStateEntered(animator, info, layer));
    }

    // All of them hear it, whatever one of them does about it.
    private void Exit(in Playing left)
    {
        if (left.State is null)
        {
            return;
        }
        if (left.IsEntered)
        {
            var info = InfoOf(left);
            foreach (var behaviour in _ofStates[left.State.Index])
            {
                Guard.Run(behaviour, (_animator, info, _index), static (b, with) => b.OnStateExited(with._animator, with.info, with._index));
            }
        }
        LeaveMachines();
    }

    private void Tell(in Playing playing, Action<AnimatorStateBehaviour, Animator, AnimatorStateInfo, int> hook)
    {
        if (playing.State is not { } state || _ofStates[state.Index] is not { Length: > 0 } behaviours)
        {
            return;
        }
        // Taken once before the loop, because a hook may put another state into the field that was
        // passed in.
        var info = InfoOf(playing);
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

    private void CallEvents(in Playing playing)
    {
        // Time that stood still passes no marks, except for a fresh state, whose marks may lie
        // right on its start.
        if (playing.State is not { } state || (playing.Before == playing.Time && !playing.IsFresh))
        {
            return;
        }
        var clip = state.Source.Clip;
        if (state.Source.Blend is { Points.Count: > 0 } blend)
        {
            // Of clips that run in step the one that shows most speaks for all.
            clip = FindInBlend(state, blend, out var first, out var second) < 0.5f ? first : second;
        }
        if (_animator.Replace(clip) is not { Events.Count: > 0, Length: > 0 } played)
        {
            return;
        }
        var (from, to, isFresh) = (playing.Before, playing.Time, playing.IsFresh);
        var isForward = to >= from;
        // Whole rounds touched by the step. A state that doesn't loop has only round 0, so its
        // marks don't come again after the end.
        var (firstRound, lastRound) = playing.IsLooping ? ((int)Math.Floor(Math.Min(from, to)), (int)Math.Floor(Math.Max(from, to))) : (0, 0);
        var changes = _changes;
        for (var i = 0; i <= lastRound - firstRound; i++)
        {
            var round = isForward ? firstRound + i : lastRound - i;
            for (var e = 0; e < played.Events.Count; e++)
            {
                var marked = played.Events[isForward ? e : played.Events.Count - 1 - e];
                double at = round + marked.Time / played.Length;
                // The start is left out and the end counts, so a mark hit exactly isn't called
                // again by the next step. In a clip of 2 seconds a mark at 0.5 lies at 1.25 in
                // round 1; a step from 0.9 to 1.3 calls it there, and not at 0.25. Backwards,
                // rounds and marks are gone through in reverse.
                if ((isFresh && at == from) || (isForward ? at > from && at <= to : at < from && at >= to))
                {
                    _animator.CallEvent(marked);
                    if (changes != _changes)
                    {
                        return;
                    }
                }
            }
        }
    }
}
