using System;
using System.Collections.Generic;
using Engine.Frame;
using Roded.Patterns.Singleton;
using Roded.Patterns.States;

namespace Roded.Pausing;

/// <summary>
/// The one pause of the game: a flag, not a count. What must stand still then registers a <see cref="PausableComponent"/>,
/// listens to the events, or asks <see cref="IsPaused"/>.
/// </summary>
public sealed class PauseManager : Singleton<PauseManager>
{
    private static Action s_paused;
    private static Action s_resumed;

    private List<PausableComponent> _listeners = [];

    /// <summary>Before the pause begins: the game still counts as running.</summary>
    public static event Action Paused
    {
        add
        {
            s_paused -= value;
            s_paused += value;
        }
        remove => s_paused -= value;
    }

    /// <summary>After it has ended.</summary>
    public static event Action Resumed
    {
        add
        {
            s_resumed -= value;
            s_resumed += value;
        }
        remove => s_resumed -= value;
    }

    public bool IsPaused { get; private set; }

    public void Pause()
    {
        if (IsPaused)
        {
            return;
        }
        s_paused?.Invoke();
        SetPaused(true);
        for (var i = 0; i < _listeners.Count; i++)
        {
            _listeners[i]?.PauseBegin();
        }
    }

    public void Resume()
    {
        if (!IsPaused)
        {
            return;
        }
        for (var i = 0; i < _listeners.Count; i++)
        {
            _listeners[i]?.PauseEnd();
        }
        SetPaused(false);
        s_resumed?.Invoke();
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

    private void SetPaused(bool isPaused) => IsPaused = Context.IsPaused = GamePause.IsPaused = isPaused;

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Reset()
    {
        s_paused = null;
        s_resumed = null;
        Existing?.Clear();
    }
}
