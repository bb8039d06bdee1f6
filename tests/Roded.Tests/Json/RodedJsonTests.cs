/*
 * Checks RodedJson, a forgiving reader and a strict writer of JSON, against texts and values with
 * a known outcome. JSONDecode leaves its success, the index of an error and a snippet in static
 * state, so the tests must read these before they decode again. A text that fails gives null, or a
 * FormatException when a number or a code makes no sense. The last test damages texts at random
 * and has Check write and read again whatever comes out.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using System.Text;
using Roded.Json;

namespace Roded.Tests.Json;

public sealed class RodedJsonTests
{
    private enum Fruit
    {
        Pear = 3,
    }

    /// <summary>
    /// Commas may be missing or too many, what follows the first whole value is ignored, and the
    /// last of two equal keys wins. A minus counts even behind its digits, so "5-" is -5. An
    /// unknown escape is dropped together with its letter.
    /// </summary>
    [Theory]
    [InlineData("""{,"a":1,,"b" : 2 "c":[1 2,,3,],}""", """{"a":1, "b":2, "c":[1, 2, 3]}""")]
    [InlineData("""{"a":1} and more""", """{"a":1}""")]
    [InlineData("""{"a":1, "a":2}""", """{"a":2}""")]
    [InlineData("truex", "true")]
    [InlineData("nullnull", "null")]
    [InlineData("12abc", "12")]
    [InlineData("5-", "-5")]
    [InlineData("[1e5, 01, 5., -0]", "[100000, 1, 5, -0]")]
    [InlineData("""["a\qb", "\u00E9\ud83d\ude00", "\/\b\f\n\r\t\"\\"]""", """["ab", "\u00e9\ud83d\ude00", "/\b\f\n\r\t\"\\"]""")]
    public void Reading_forgives_what_old_files_do(string text, string written)
    {
        var value = RodedJson.JSONDecode(text);
        Assert.True(RodedJson.LastDecodeSuccessful());
        Assert.Equal("", RodedJson.GetLastErrorSnippet());
        Assert.Equal(written, RodedJson.JSONEncode(value, false, true));
    }

    /// <summary>
    /// The index is where reading stopped. In {"a":} that is the brace at 5, where a value was due,
    /// and in {"a":1 it is 6, the end of the text.
    /// </summary>
    [Theory]
    [InlineData("", 0)]
    [InlineData("tru", 0)]
    [InlineData(".5", 0)]
    [InlineData("+1", 0)]
    [InlineData("\uFEFF{}", 0)]
    [InlineData("""{"a":}""", 5)]
    [InlineData("""{"a" 1}""", 4)]
    [InlineData("""{"a":1""", 6)]
    [InlineData("""{"a":[1, 2}""", 10)]
    [InlineData("""["a", "b""", 8)]
    [InlineData("""["\u12""", 6)]
    public void A_text_that_is_cut_or_wrong_fails_as_a_whole(string text, int index)
    {
        Assert.Null(RodedJson.JSONDecode(text));
        Assert.False(RodedJson.LastDecodeSuccessful());
        Assert.Equal(index, RodedJson.GetLastErrorIndex());
        // The extension method gives an empty table instead of null, so its callers needn't check.
        Assert.Empty(text.HashtableFromJson());
    }

    [Theory]
    [InlineData("-")]
    [InlineData("""{"a":1e}""")]
    [InlineData("[--1]")]
    [InlineData("""["\u12xy"]""")]
    public void Numbers_and_codes_that_make_no_sense_are_an_error(string text)
    {
        // A good text first sets the success to true, so the check below shows that the failing
        // call has reset it.
        RodedJson.JSONDecode("1");
        Assert.Throws<FormatException>(() => RodedJson.JSONDecode(text));
        Assert.False(RodedJson.LastDecodeSuccessful());
        // The extension method catches the exception as well.
        Assert.Empty(text.HashtableFromJson());
    }

    [Fact]
    public void The_place_of_an_error_is_shown_with_what_surrounds_it()
    {
        RodedJson.JSONDecode("[[x3456789");
        Assert.Equal("[[x3456789", RodedJson.GetLastErrorSnippet());
        RodedJson.JSONDecode("[1,2,3,4,5,x, and a long end of it all");
        // The snippet reaches from 5 characters before the error to 15 after it. The x is at 11,
        // so it runs from 6 to 26. In the first text the error is at 2, and both ends are cut to
        // the text.
        Assert.Equal(",4,5,x, and a long en", RodedJson.GetLastErrorSnippet());
    }

    /// <summary>
    /// Null as the expected text means that the writer refuses the value, and one refused item
    /// inside a list refuses the whole. A float is widened to double, which shows its full digits,
    /// and a long loses its last digits in the same way. A decimal is written as a string. A list
    /// of pairs becomes an object and is sorted, while a set keeps its order.
    /// </summary>
    public static TheoryData<object, string> Values => new()
    {
        { 0.1f, "0.10000000149011612" }, { 1e15, "1E+15" }, { 1e14, "100000000000000" }, { 0.00001, "1E-05" }, { 0.0001, "0.0001" },
        { 0.1 + 0.2, "0.30000000000000004" }, { long.MaxValue, "9.2233720368547758E+18" }, { double.NaN, "null" }, { double.NegativeInfinity, "null" },
        { "a\t\u001b\u007f\"é", "\"a\\t\\u001b\\u007f\\\"\\u00e9\"" }, { 'x', "\"x\"" }, { 1.50m, "\"1.50\"" }, { Fruit.Pear, "3" }, { (byte)7, "7" },
        { new[] { 1, 2 }, "[1, 2]" }, { new List<object> { null, true }, "[null, true]" }, { new HashSet<string> { "b", "a" }, """["b", "a"]""" },
        { new Dictionary<string, string> { ["b"] = "1", ["a"] = null }, """{"a":null, "b":"1"}""" },
        { new List<KeyValuePair<string, object>> { new("b", new Hashtable()), new("a", new ArrayList()) }, """{"a":[], "b":{}}""" },
        { new ArrayList { 1, new object() }, null }, { new Hashtable { [1] = 1 }, null }, { DateTime.UnixEpoch, null },
    };

    [Theory]
    [MemberData(nameof(Values))]
    public void Each_kind_of_value_has_its_form(object value, string text)
        => Assert.Equal(text, RodedJson.JSONEncode(value, humanReadable: false, sortKeysAlphabetically: true));

    [Fact]
    public void A_text_for_people_stands_on_lines()
    {
        // The quote, the colon and the brace within the string must not be taken for structure, or
        // the layout would break inside it.
        var table = new Hashtable { ["b"] = new ArrayList { 1, 2 }, ["a"] = "x\\\": {y", ["c"] = new Hashtable() };
        Assert.Equal("{\n    \"a\": \"x\\\\\\\": {y\",\n    \"b\": [\n        1,\n        2\n    ],\n    \"c\": {\n        \n    }\n}",
            RodedJson.JSONEncode(table, humanReadable: true, sortKeysAlphabetically: true));
        // More closings than openings would take the indentation below zero, which throws.
        Assert.Throws<ArgumentOutOfRangeException>(() => RodedJson.JSONFormat("}}"));
    }

    [Fact]
    public void What_is_nested_without_end_is_refused_and_what_can_be_written_can_be_read()
    {
        foreach (var opening in new[] { "[", "{\"a\":" })
        {
            // A reader that called itself for each of the 200,000 levels would overflow the stack,
            // and .NET ends the whole process for that.
            Assert.Null(RodedJson.JSONDecode(string.Concat(Enumerable.Repeat(opening, 200_000))));
            Assert.False(RodedJson.LastDecodeSuccessful());
        }
        var self = new ArrayList();
        // The list holds itself, so only a limit of depth can end the writing.
        self.Add(self);
        Assert.Null(RodedJson.JSONEncode(self));

        var deep = new ArrayList();
        var depth = 1;
        // Each round wraps the list once more until the writer refuses. Whatever was written
        // before must be readable, so the reader's limit may not lie below the writer's.
        for (string text; (text = RodedJson.JSONEncode(deep)) is not null; depth++)
        {
            Assert.NotNull(RodedJson.JSONDecode(text));
            deep = [deep];
        }
        Assert.InRange(depth, 500, 5000);
    }

    /// <summary>Damages good texts at random. Each must be read or refused, and a text that can be read must be the same after it was written.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void No_text_brings_the_reader_down(int seed)
    {
        const string Good = """{"a":[1, -2.5e3, "x\u00e9\n\"", {"b":null}], "c":{"d":true, "e":false, "f":"&#65;"}, "g":[[], {}]}""";
        const string Pieces = "{}[]:,\"\\-+.eE0123456789 \n\tutrfalsn\u0000\uFEFF\uD83Dé";
        // The fixed seed makes each run the same, so a failure can be repeated.
        var random = new Random(seed);
        for (var round = 0; round < 20_000; round++)
        {
            var text = new StringBuilder(Good);
            for (var change = random.Next(1, 12); change > 0; change--)
            {
                var at = random.Next(text.Length);
                switch (random.Next(4))
                {
                    case 0:
                        // At least one character stays behind, because the next change needs a
                        // place to work on.
                        text.Remove(at, Math.Min(random.Next(1, 20), text.Length - at - 1));
                        break;
                    case 1:
                        text.Insert(at, text.ToString(at, Math.Min(random.Next(1, 30), text.Length - at)));
                        break;
                    // Two of the four numbers lead here, so about half of the changes replace a
                    // single character.
                    default:
                        text[at] = Pieces[random.Next(Pieces.Length)];
                        break;
                }
            }
            Check(text.ToString());
        }
    }

    /// <summary>
    /// Refusal by exception ends the check. Refusal by null goes on, as null is written as "null"
    /// and must come back the same way.
    /// </summary>
    private static void Check(string text)
    {
        object value;
        try
        {
            value = RodedJson.JSONDecode(text);
        }
        catch (FormatException)
        {
            return;
        }
        var written = RodedJson.JSONEncode(value, false, true);
        Assert.NotNull(written);
        var again = RodedJson.JSONDecode(written);
        Assert.True(RodedJson.LastDecodeSuccessful(), text);
        // Texts are compared instead of values, because tables and lists are equal only to
        // themselves.
        Assert.Equal(written, RodedJson.JSONEncode(again, false, true));
        // The laid-out form has to be readable too.
        RodedJson.JSONDecode(RodedJson.JSONFormat(written));
        Assert.True(RodedJson.LastDecodeSuccessful(), text);
    }
}
