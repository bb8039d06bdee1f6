/*
 * Draws events at random without putting them back: each picked one waits in a second list until
 * the first runs empty.
 */
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using Roded.Events;
using Roded.Extensions;

namespace Roded.Animation.States;

/// <summary>Raises one of its events at a time, each once before any comes again.</summary>
public sealed class RandomScriptableEventInvoker : AnimatorFlaggedBehaviour
{
    private readonly List<ScriptableEvent> _discarded = [];

    [Authored]
    private List<ScriptableEvent> _events = [];

    protected override void Act(Animator animator)
    {
        if (_events.Count == 0)
        {
            return;
        }
        var picked = _events.GetRandom();
        _events.Remove(picked);
        _discarded.Add(picked);
        // Refilled right after the last draw, so the next call finds a full list.
        if (_events.Count == 0)
        {
            _events.AddRange(_discarded);
            _discarded.Clear();
        }
        // A missing entry still uses up its turn.
        if (Alive(picked))
        {
            picked.Invoke();
        }
    }
}
