using System;
using System.Collections.Generic;

namespace Engine.Frame;

/// <summary>
/// A step of the frame, known by a type: the root holds the phases, a phase holds what happens in it.
/// Steps don't change; to change the frame, build it anew and hand it to <see cref="FrameLoop.Current"/>.
/// </summary>
public sealed class FrameStep
{
    public FrameStep(Type type, Action? update = null, IReadOnlyList<FrameStep>? steps = null)
    {
        Type = type;
        Update = update;
        Steps = steps ?? [];
    }

    public Type Type { get; }

    public Action? Update { get; }

    public IReadOnlyList<FrameStep> Steps { get; }

    public FrameStep With(IReadOnlyList<FrameStep> steps) => new(Type, Update, steps);
}
