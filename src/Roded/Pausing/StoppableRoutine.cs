using System.Collections;
using Engine.Objects;
using Roded.Pausing;

namespace Roded.Types.Routines;

/// <summary>A routine that its owner can stop at its next step, and that can stand still while the game is paused.</summary>
public sealed class StoppableRoutine : IEnumerator
{
    private readonly IEnumerator _enumerator;
    private readonly bool _isPausable;
    private bool _stop;

    /// <summary>Starts at once.</summary>
    public StoppableRoutine(SceneComponent component, IEnumerator enumerator, bool isPausable = true)
    {
        _enumerator = enumerator;
        _isPausable = isPausable;
        component.StartRoutine(this);
    }

    public object Current => _enumerator.Current;

    public void Stop() => _stop = true;

    public bool MoveNext() => !_stop && ((_isPausable && PauseManager.Instance.IsPaused) || _enumerator.MoveNext());

    public void Reset() => _enumerator.Reset();
}

public static class ComponentRoutineExtensions
{
    public static StoppableRoutine StartStoppableRoutine(this SceneComponent component, IEnumerator enumerator, bool isPausable = true)
        => new(component, enumerator, isPausable);
}
