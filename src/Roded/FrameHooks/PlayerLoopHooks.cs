using System;
using System.Collections.Generic;
using Engine.Frame;

namespace Roded.FrameHooks;

/// <summary>
/// Lets code that is no component run once a frame: it adds a step to one of the engine's phases, as in
/// <c>AddSubsystem&lt;UpdatePhase&gt;(typeof(Mine), Update)</c>. A step is known by a type, as a rule its owner's.
/// </summary>
public static class PlayerLoopHooks
{
    /// <summary>At the end of the phase. Adding twice gives two steps.</summary>
    public static void AddSubsystem<TPhase>(Type type, Action updateDelegate)
    {
        ArgumentNullException.ThrowIfNull(type);
        Change<TPhase>(steps => steps.Add(new FrameStep(type, updateDelegate)));
    }

    public static void InsertSubsystem<TPhase>(Type type, int index, Action updateDelegate)
    {
        ArgumentNullException.ThrowIfNull(type);
        ArgumentOutOfRangeException.ThrowIfNegative(index);
        Change<TPhase>(steps => steps.Insert(index, new FrameStep(type, updateDelegate)));
    }

    /// <summary>Removes the first step of that type, if there is one; with a method, only the step that calls it.</summary>
    public static void RemoveSubsystem<TPhase>(Type type, Action updateDelegate = null)
    {
        ArgumentNullException.ThrowIfNull(type);
        Change<TPhase>(steps =>
        {
            var index = steps.FindIndex(step => step.Type == type && (updateDelegate is null || step.Update == updateDelegate));
            if (index >= 0)
            {
                steps.RemoveAt(index);
            }
        });
    }

    /// <summary>-1 when there is no such step.</summary>
    public static int GetSubsystemIndex(FrameStep system, Type type)
    {
        for (var i = 0; i < system.Steps.Count; i++)
        {
            if (system.Steps[i].Type == type)
            {
                return i;
            }
        }
        return -1;
    }

    public static int GetSubsystemIndex<T>(FrameStep system) => GetSubsystemIndex(system, typeof(T));

    private static void Change<TPhase>(Action<List<FrameStep>> change)
    {
        var frame = FrameLoop.Current;
        var index = GetSubsystemIndex<TPhase>(frame);
        if (index >= 0)
        {
            var steps = new List<FrameStep>(frame.Steps[index].Steps);
            change(steps);
            var phases = new List<FrameStep>(frame.Steps);
            phases[index] = phases[index].With(steps);
            FrameLoop.Current = frame.With(phases);
        }
    }
}
