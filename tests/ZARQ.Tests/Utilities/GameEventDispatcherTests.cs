using System;
using System.Collections.Generic;
using ZARQ.Utilities;

namespace ZARQ.Tests.Utilities;

public sealed class GameEventDispatcherTests
{
    private readonly List<string> _heard = [];

    [Fact]
    public void Handlers_are_called_once_in_the_order_they_came_and_the_event_is_emptied()
    {
        Action<Bark> first = bark => _heard.Add("first " + bark.Loudness);
        Action<Bark> second = bark => _heard.Add("second " + bark.Loudness);
        GameEventDispatcher.AddEventHandler(first);
        GameEventDispatcher.AddEventHandler(second);
        GameEventDispatcher.AddEventHandler(first);
        GameEventDispatcher.AddEventHandler<Bark>(null);
        var sent = new Bark { Loudness = 3 };
        GameEventDispatcher.DispatchEvent(sent);
        Assert.Equal(["second 3", "first 3"], _heard);
        Assert.Equal(0, sent.Loudness);
        GameEventDispatcher.RemoveEventHandler(first);
        GameEventDispatcher.RemoveEventHandler(second);
        GameEventDispatcher.DispatchEvent(new Bark());
        Assert.Equal(2, _heard.Count);
    }

    [Fact]
    public void Who_comes_or_goes_during_an_event_does_so_for_the_next_one()
    {
        Action<Howl> late = _ => _heard.Add("late");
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
        GameEventDispatcher.DispatchEvent(new Howl());
        Assert.Equal(["leaving", "late"], _heard);
        GameEventDispatcher.RemoveEventHandler(late);
    }

    private sealed class Bark : BaseGameEvent
    {
        public int Loudness;

        public override void Dispose()
        {
            base.Dispose();
            Loudness = 0;
        }
    }

    private sealed class Howl : BaseGameEvent;
}
