/*
 * Registers handlers with the static GameEventDispatcher, sends events and compares what was
 * heard, in order. The dispatcher outlives a test, so the tests remove their handlers at the end,
 * and their private event types keep them apart from other listeners.
 */
using System;
using System.Collections.Generic;
using ZARQ.Utilities;

namespace ZARQ.Tests.Utilities;

public sealed class GameEventDispatcherTests : GameTest
{
    private readonly List<string> _heard = [];

    [Fact]
    public void Handlers_are_called_once_in_the_order_they_came_also_behind_one_that_breaks()
    {
        Action<Bark> first = bark => _heard.Add("first " + bark.Loudness);
        Action<Bark> second = bark => _heard.Add("second " + bark.Loudness);
        Action<Bark> broken = _ => throw new InvalidOperationException();
        GameEventDispatcher.AddEventHandler(broken);
        GameEventDispatcher.AddEventHandler(first);
        GameEventDispatcher.AddEventHandler(second);
        // Adding a handler again moves it to the end instead of doubling it, which is why second
        // is heard before first. The broken one, added ahead of both, doesn't stop them, and
        // together with the null it leaves a single complaint.
        GameEventDispatcher.AddEventHandler(first);
        GameEventDispatcher.AddEventHandler<Bark>(null);
        GameEventDispatcher.DispatchEvent(new Bark { Loudness = 3 });
        Assert.Equal(["second 3", "first 3"], _heard);
        Assert.Single(Complaints);
        GameEventDispatcher.RemoveEventHandler(broken);
        // One removal is enough although first was added twice; the next event leaves the count at
        // 2.
        GameEventDispatcher.RemoveEventHandler(first);
        GameEventDispatcher.RemoveEventHandler(second);
        GameEventDispatcher.DispatchEvent(new Bark());
        Assert.Equal(2, _heard.Count);
    }

    [Fact]
    public void Who_comes_or_goes_during_an_event_does_so_for_the_next_one()
    {
        Action<Howl> late = _ => _heard.Add("late");
        // Declared before it is assigned because the handler refers to itself in order to remove
        // itself.
        Action<Howl> leaving = null;
        leaving = _ =>
        {
            _heard.Add("leaving");
            GameEventDispatcher.RemoveEventHandler(leaving);
            GameEventDispatcher.AddEventHandler(late);
        };
        GameEventDispatcher.AddEventHandler(leaving);
        GameEventDispatcher.DispatchEvent(new Howl());
        Assert.Equal(["leaving"], _heard);
        // The first event already took leaving out and put late in, so this one reaches late
        // alone.
        GameEventDispatcher.DispatchEvent(new Howl());
        Assert.Equal(["leaving", "late"], _heard);
        GameEventDispatcher.RemoveEventHandler(late);
    }

    private sealed class Bark : BaseGameEvent
    {
        public int Loudness;
    }

    private sealed class Howl : BaseGameEvent;
}
