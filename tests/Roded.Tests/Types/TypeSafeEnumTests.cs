using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Roded.Types;

namespace Roded.Tests.Types;

public sealed class TypeSafeEnumTests
{
    private sealed class Fruit : TypeSafeEnum
    {
        public static readonly Fruit NONE = new();
        public static readonly Fruit APPLE = new();
        public static readonly Fruit POME = APPLE;

        public static implicit operator Fruit(string value) => CastedImplicitOperator<Fruit>(value);
    }

    private sealed class Tree : TypeSafeEnum
    {
        public static readonly Tree NONE = new();
    }

    private sealed class Untouched : TypeSafeEnum
    {
        public static readonly Untouched ONE = new();

        public static implicit operator Untouched(string value) => CastedImplicitOperator<Untouched>(value);
    }

    private static class Elsewhere
    {
        public static readonly Tree OAK = new();
        public static readonly Tree ELM = new();
    }

    [Fact]
    public void Members_travel_as_the_name_of_their_field()
    {
        Assert.Equal("APPLE", Fruit.POME.Value);
        Assert.Same(Fruit.APPLE, (Fruit)"APPLE");
        Assert.Throws<InvalidCastException>(() => (Fruit)"apple");
        Assert.Equal("NONE", Tree.NONE);
        Assert.True(TypeSafeEnum.TryGetCastedValue<Fruit>("NONE", out var none));
        Assert.Same(Fruit.NONE, none);
        Assert.Equal(2, Fruit.NONE.Values.Count);
    }

    [Fact]
    public void A_text_finds_its_member_though_nobody_used_the_class_before() => Assert.Equal("ONE", ((Untouched)"ONE").Value);

    [Fact]
    public void Members_that_their_own_class_does_not_hold_have_no_text()
    {
        Assert.Equal(("", ""), (Elsewhere.OAK.Value, Elsewhere.ELM.Value));
        // Whichever class was used first comes first.
        Assert.Equal(new HashSet<TypeSafeEnum> { Tree.NONE, Elsewhere.ELM }, [.. Tree.NONE.Values]);
    }

    [Fact]
    public void Ranges_are_drawn_from_and_moved_through()
    {
        SharedRandom.Seed(1);
        Assert.Equal([0, 1], Enumerable.Range(0, 50).Select(_ => new MinMaxInt(0, 2).GetRandomValue()).Distinct().Order());
        Assert.Equal(3, new MinMaxInt(3, 3).GetRandomValue());
        Assert.All(Enumerable.Range(0, 50), _ => Assert.InRange(new MinMaxFloat(1, 1.5f).GetRandomValue(), 1, 1.5f));
        var (min, max) = new MinMaxFloat(2, 4);
        Assert.Equal((2, 4, 3), (min, max, new MinMaxFloat(min, max).Lerp(0.5f)));
        Assert.Equal((1, 4), (new MinMaxInt(1, 4).Lerp(-1), new MinMaxInt(1, 4).Lerp(2)));
    }
}
