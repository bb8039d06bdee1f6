/*
 * Checks the extensions that mostly need no scene: versions, arrays, lists, streams, times, XML,
 * rounding and vectors. Each test calls them with small literal inputs and compares the results
 * with fixed answers, many chosen at a tie, a boundary or a missing part, where a changed
 * implementation would first give itself away.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Xml;
using Engine.Numbers;
using Roded.Extensions;

namespace Roded.Tests.Extensions;

public sealed class ExtensionsTests
{
    /// <summary>
    /// Counting up resets the lower parts but adds none that were missing, except that a revision
    /// on "1.2" brings a build of 0 with it.
    /// </summary>
    [Theory]
    [InlineData("1.2", "2.0", "1.3", "1.2.1", "1.2.0.1")]
    [InlineData("1.2.3", "2.0.0", "1.3.0", "1.2.4", "1.2.3.1")]
    [InlineData("1.2.3.4", "2.0.0.0", "1.3.0.0", "1.2.4.0", "1.2.3.5")]
    public void Versions_count_up(string version, string major, string minor, string build, string revision)
    {
        var from = new Version(version);
        Assert.Equal(major, from.NextMajor().ToString());
        Assert.Equal(minor, from.NextMinor().ToString());
        Assert.Equal(build, from.NextBuild().ToString());
        Assert.Equal(revision, from.NextRevision().ToString());
        Assert.Equal(from, from.WithStep(0, 0, 0, 0));
        Assert.Throws<ArgumentOutOfRangeException>("step", () => from.NextMajor(-1));
    }

    [Fact]
    public void A_revision_needs_a_build()
    {
        // Version holds -1 for a missing part, so a step of 1 makes it 0. A revision step alone
        // would leave the build missing, and that is refused.
        Assert.Equal("1.2.0.0", new Version("1.2").WithStep(0, 0, 1, 1).ToString());
        Assert.Throws<ArgumentOutOfRangeException>(() => new Version("1.2").WithStep(0, 0, 0, 1));
    }

    [Fact]
    public void Tables_are_ordered_by_a_line()
    {
        int[,] table = { { 3, 30 }, { 1, 10 }, { 2, 20 } };
        table.SortColumns(0, 0, 3, null);
        Assert.Equal(new[,] { { 1, 10 }, { 2, 20 }, { 3, 30 } }, table);
        // Nulls go last, and equal keys keep their order: "3" stays ahead of "4".
        string[,] twins = { { "b", "1" }, { null, "2" }, { "a", "3" }, { "a", "4" } };
        Assert.Equal(new[,] { { "a", "3" }, { "a", "4" }, { "b", "1" }, { null, "2" } }, twins.WithSortedColumns(0, 0, 4, null));
        // The sorting line is picked by the second index, which here has only 0 and 1.
        Assert.Throws<ArgumentOutOfRangeException>("rowIndex", () => table.WithSortedColumns(2, 0, 3, null));
    }

    [Fact]
    public void Lists_search_ranges_and_keep_to_their_generators()
    {
        var list = new List<int> { 1, 2, 3, 4, 5 };
        // The end is exclusive: indices 1 to 4 cover the values 2, 3 and 4. An end equal to the
        // count throws here, but not in ContainsWithin.
        Assert.True(list.ContainsInRange(4, 1, 4));
        Assert.False(list.ContainsInRange(5, 1, 4));
        Assert.Throws<ArgumentOutOfRangeException>("endIndex", () => list.ContainsInRange(1, 1, 5));
        Assert.False(list.ContainsWithin(1, 1, 5));

        // Shuffling and picking must leave the shared generator's state as it was. An empty list
        // gives the default value.
        var state = SharedRandom.Current;
        list.Shuffle();
        Assert.Equal(0, new List<int>().GetRandom());
        Assert.Equal(state, SharedRandom.Current);
        ((IList<int>)list).Sort(null);
        Assert.Equal([1, 2, 3, 4, 5], list);
        IList<string> letters = new List<string> { "x" };
        // The earlier "x" does not survive the call; only the reversed items remain.
        letters.AddRangeReverse(["a", "b"]);
        Assert.Equal(["b", "a"], letters);
    }

    [Fact]
    public void Streams_find_bytes_and_go_on_after_them()
    {
        var stream = new MemoryStream([0, 1, 2, 9]);
        Assert.Equal(1, stream.IndexOf([1, 2]));
        Assert.Equal(3, stream.Position);
        // The match starts inside a failed attempt: 1, 2, 1 fits, then 2 does not, and the search
        // must still find index 2.
        Assert.Equal(2, new MemoryStream([1, 2, 1, 2, 1, 3]).IndexOf([1, 2, 1, 3]));
        Assert.Equal(-1, new MemoryStream([1, 1]).IndexOf([1, 2]));
    }

    [Fact]
    public void Times_count_in_whole_seconds_and_rough_years()
    {
        // Fractions are cut towards zero, so -0.5 gives 0 and not -1.
        Assert.Equal(1, DateTime.UnixEpoch.AddSeconds(1.9).ToUnixTime());
        Assert.Equal(0, DateTime.UnixEpoch.AddSeconds(-0.5).ToUnixTime());
        Assert.Equal(0, TimeSpan.FromDays(365).GetTotalYears());
        Assert.Equal(1, TimeSpan.FromDays(366).GetTotalYears());
    }

    [Fact]
    public void Documents_become_light_trees()
    {
        var document = new XmlDocument();
        document.LoadXml("<a x='1'>one<!-- no --><b/>two</a>");
        var tree = document.DocumentElement.ToSecurityElement();
        Assert.Equal("1", tree.Attribute("x"));
        // Later text replaces earlier text, and the comment is dropped, so the first child is b.
        Assert.Equal("two", tree.Text);
        Assert.Equal("b", ((System.Security.SecurityElement)tree.Children[0]).Tag);
    }

    [Fact]
    public void Numbers_round_to_what_is_near()
    {
        // Ties go away from zero for multiples and up for 3 between 2 and 4, but 5 between 4 and 6
        // takes 4.
        Assert.Equal(10, 7.5f.ToNearestMultiple(5));
        Assert.Equal(-10, (-7.5f).ToNearestMultiple(5));
        Assert.Equal(4, 3f.ToNearestPower(2));
        Assert.Equal(0.1f, 0.3f.ToNearestPower(10), 5);
        Assert.Equal(4, 5f.ToNearestValue([1, 4, 6]));
        Assert.Throws<ArgumentOutOfRangeException>("self", () => 0f.ToNearestPower(0));
    }

    [Fact]
    public void Vectors_read_themselves_and_list_corners()
    {
        Assert.Equal(new Vector3(1.5f, -2, 300), default(Vector3).Parse("(1.5, -2, 3e2)"));
        // Text with too few numbers gives zero instead of an exception.
        Assert.Equal(Vector3.Zero, default(Vector3).Parse("1,2"));
        Assert.Equal(new Vector2Int(3, -4), default(Vector2Int).Parse("(3, -4)"));
        // An edge of 2 puts the corners at 1 and -1 around the origin, and their order is fixed.
        var corners = Vector3Extensions.GetCubeVertices(2);
        Assert.Equal(new Vector3(-1, -1, 1), corners[1]);
        Assert.Equal(new Vector3(1, 1, 1), corners[7]);
    }
}
