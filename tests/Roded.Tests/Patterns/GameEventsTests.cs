using System.Collections.Generic;
using Roded.Patterns.GameEvents;

namespace Roded.Tests.Patterns;

public sealed class GameEventsTests : RodedTest
{
    private readonly List<object> _heard = [];

    [Fact]
    public void A_handler_is_reached_through_the_method_named_like_the_event()
    {
        var example = GameEvents.GameEvent.OnGameEventExample1;
        GameEvents.Fire(example, this);
        GameEvents.Register(example, this);
        GameEvents.Register(example, "deaf");
        GameEvents.Fire("OnGameEventExample1", "sender", 1, 2);
        GameEvents.Unregister(example, this);
        GameEvents.Fire(example, "nobody");
        Assert.Equal(["sender", 2], _heard);
        Assert.Equal("Object deaf doesn't handle the game event OnGameEventExample1", Assert.Single(Complaints));
    }

    private void OnGameEventExample1(object sender, object[] args) => _heard.AddRange([sender, args.Length]);
}
