using System;
using Roded.Types;

namespace Roded.Tests;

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
}
