using System;
using System.Collections.Generic;

namespace Engine.Frame;

/// <summary>
/// A step of the frame, identified by a type. The root contains the phases, a phase its steps. Steps never change; to
/// change the frame, build a new one and set it as <see cref="FrameLoop.Current"/>.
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
