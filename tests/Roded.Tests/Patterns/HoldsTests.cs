using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Patterns;

namespace Roded.Tests.Patterns;

public sealed class HoldsTests : RodedTest
{
    [Fact]
    public void It_is_held_until_the_last_owner_has_given_it_back_or_is_gone()
    {
        var told = new List<bool>();
        Holds holds = null;
        holds = new Holds(() => told.Add(holds.IsHeld));
        var (one, other, lost) = (new object(), new object(), new SceneObject("Lost"));
        holds.Take(one);
        holds.Take(one);
        holds.Take(lost);
        holds.Take(other);
        holds.GiveBack(one);
        holds.GiveBack(one);
        Assert.True(holds.IsHeld);
        holds.GiveBack(other);
        Assert.True(holds.IsHeld);
        DestroyNow(lost);
        Assert.False(holds.IsHeld);
        Assert.Equal([true, false], told);
    }

    [Fact]
    public void What_is_held_while_something_lasts_comes_back_though_nobody_gives_it_back()
    {
        var (told, lasts) = (new List<bool>(), true);
        Holds holds = null;
        holds = new Holds(() => told.Add(holds.IsHeld));
        holds.TakeWhile("screen", () => lasts);
        holds.Take("button");
        holds.GiveBack("button");
        Assert.True(holds.IsHeld);
        lasts = false;
        Assert.False(holds.IsHeld);
        holds.TakeWhile("late", () => lasts);
        Assert.False(holds.IsHeld);
        Assert.Equal([true, false], told.Distinct());

        // The one ends in the moment in which the other is given back.
        told.Clear();
        lasts = true;
        holds.TakeWhile("screen", () => lasts);
        holds.Take("button");
        lasts = false;
        holds.GiveBack("button");
        holds.Take("next");
        Assert.Equal([true, false, true], told);
    }

    [Fact]
    public void The_newest_owners_value_counts()
    {
        var holds = new Holds<string>();
        Assert.Null(holds.Value);
        holds.Take("tutorial", "slide");
        holds.Take("gift", "button");
        holds.Take("tutorial", "lamp");
        Assert.Equal("button", holds.Value);
        holds.GiveBack("gift");
        Assert.Equal("lamp", holds.Value);
    }
}
