using System;
using System.Collections;
using System.Collections.Generic;
using Roded.Extensions;

namespace Roded.Tests.Extensions;

public sealed class HashtableExtensionsTests
{
    private enum Size
    {
        A = 0,
        B = 5,
        C = 9,
    }

    public static TheoryData<object, int> Integers => new()
    {
        { 2.5, 2 }, { 3.5, 4 }, { -2.5, -2 }, { 3e10, -1 }, { true, 1 }, { " 12 ", 12 }, { "1.5", -1 }, { null, -1 }, { new ArrayList(), -1 },
    };

    [Theory]
    [MemberData(nameof(Integers))]
    public void Whole_numbers_are_rounded_or_the_default(object stored, int expected)
        => Assert.Equal(expected, new Hashtable { ["k"] = stored }.GetValue("k", -1));

    [Fact]
    public void What_is_missing_or_does_not_fit_gives_the_default()
    {
        var table = new Hashtable { ["null"] = null, ["zero"] = 0.0, ["word"] = "yes", ["number"] = "1.5", ["list"] = new ArrayList { "a", "b" } };
        Assert.Equal("d", table.GetValue("missing", "d"));
        Assert.Null(table.GetValue("null", "d"));
        Assert.False(table.GetValue("zero", true));
        Assert.True(table.GetValue("word", true));
        Assert.True(table.TryGetValue("number", out double number));
        Assert.Equal(1.5, number);
        Assert.False(table.TryGetValue("word", out bool _));
        Assert.Equal(["a", "b"], table.GetArray<string>("list", null));
        Assert.Throws<InvalidCastException>(() => table.GetArray<int>("list", null));
        Assert.False(table.ValueEquals("zero", 0));
        Assert.True(table.ValueEquals("zero", 0.0));
        Assert.Throws<ArgumentNullException>("key", () => table.GetValue(null, 1));
    }

    [Theory]
    [InlineData(1, Size.B)]
    [InlineData("B", Size.B)]
    [InlineData("5", Size.B)]
    [InlineData(3, Size.C)]
    [InlineData(Size.B, Size.B)]
    public void Members_are_named_by_text_and_counted_by_numbers(object stored, object expected)
        => Assert.Equal(expected, new Hashtable { ["k"] = stored }.GetValue("k", Size.C));

    [Fact]
    public void Merging_without_overwriting_stops_at_the_first_double()
    {
        var target = new Dictionary<string, int> { ["b"] = 1 };
        var error = Assert.Throws<ArgumentException>(() => target.AddRange(new Dictionary<string, int> { ["a"] = 2, ["b"] = 3 }, overwrite: false));
        Assert.Equal("An item with the same key has already been added: b", error.Message);
        Assert.Equal(2, target["a"]);
        target.AddRange(new Dictionary<string, int> { ["b"] = 3 }, overwrite: true);
        Assert.Equal(3, target["b"]);
    }
}
