using System;
using System.Collections.Generic;
using Engine.Frame;
using Engine.Objects;
using Roded.Patterns.Singleton;
using Roded.Patterns.States;

namespace Roded.Pausing;

/// <summary>
/// The pause of the game: a switch, not a count. Objects that must stand still then register a <see cref="PausableComponent"/>, listen to
/// the events, or ask <see cref="IsPaused"/>.
/// </summary>
public sealed class PauseManager : Singleton<PauseManager>
{
    private static Action s_paused;
    private static Action s_resumed;

    private List<PausableComponent> _listeners = [];

    /// <summary>Before the pause begins: the game still counts as running.</summary>
    public static event Action Paused { add => Handlers.AddOnce(ref s_paused, value); remove => s_paused -= value; }

    /// <summary>After it has ended.</summary>
    public static event Action Resumed { add => Handlers.AddOnce(ref s_resumed, value); remove => s_resumed -= value; }

    public bool IsPaused { get; private set; }

    public void Pause()
    {
        if (IsPaused)
        {
            return;
        }
        Guard.Raise(s_paused);
        SetPaused(true);
        Tell(static pausable => pausable.PauseBegin());
    }

    public void Resume()
    {
        if (!IsPaused)
        {
            return;
        }
        Tell(static pausable => pausable.PauseEnd());
        SetPaused(false);
        Guard.Raise(s_resumed);
    }

    public void RegisterListener(PausableComponent pausable) => _listeners.Add(pausable);

    public void UnregisterListener(PausableComponent pausable) => _listeners.Remove(pausable);

    public void ClearAll() => _listeners.Clear();

    /// <summary>Retires this manager, and its pause with it.</summary>
    public override void Clear()
    {
        base.Clear();
        SetPaused(false);
        _listeners.Clear();
        _listeners = null;
    }

    // A component that throws must not keep the others from hearing of the pause.
    private void Tell(Action<PausableComponent> hook)
    {
        for (var i = 0; i < _listeners.Count; i++)
        {
            if (_listeners[i] is { } pausable)
            {
                Guard.Run(pausable, hook);
            }
        }
    }

    private void SetPaused(bool isPaused) => IsPaused = Context.IsPaused = GamePause.IsPaused = isPaused;

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Reset()
    {
        s_paused = null;
        s_resumed = null;
        Existing?.Clear();
    }
}
