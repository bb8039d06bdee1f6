using System;

namespace Engine.Frame;

public enum StartMoment
{
    BeforeFirstScene,
    AfterFirstScene,
}

/// <summary>Marks a static method without arguments that the engine calls once, around the load of the first scene.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class StartHookAttribute(StartMoment moment) : Attribute
{
    public StartMoment Moment { get; } = moment;

    /// <summary>Lower ones run first; equal ones in the order of their names.</summary>
    public int Order { get; init; }
}
