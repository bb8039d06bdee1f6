/*
 * Checks how places, seasons and times pass through JSON, with the enums converted without naming
 * a converter and the times with DateTimeConverter passed in.
 */
using System;
using Newtonsoft.Json;
using ZARQ.Seasonal;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.Tests.Utilities;

public sealed class ConverterTests
{
    /// <summary>
    /// Names must match exactly, case included. Digits, a bare number, null and unknown names give
    /// the none value instead of an exception. The type to read is taken from the expected value.
    /// </summary>
    [Theory]
    [InlineData("\"Beach\"", Location.Beach)]
    [InlineData("\"beach\"", Location.None)]
    [InlineData("\"9\"", Location.None)]
    [InlineData("9", Location.None)]
    [InlineData("null", Location.None)]
    [InlineData("\"WINTER\"", SeasonalID.WINTER)]
    [InlineData("\"SUMMER\"", SeasonalID.NONE)]
    public void Places_and_seasons_are_read_by_their_names(string json, object expected) => Assert.Equal(expected, JsonConvert.DeserializeObject(json, expected.GetType()));

    [Fact]
    public void A_location_is_written_by_its_name() => Assert.Equal("\"Beach\"", JsonConvert.SerializeObject(Location.Beach));

    /// <summary>
    /// The 18 can't be a month, so the month comes first. An empty text reads as DateTime.MinValue,
    /// whereas another date format throws.
    /// </summary>
    [Fact]
    public void Times_have_one_form()
    {
        var converter = new DateTimeConverter();
        const string json = "\"12/18/2026 07:30:15\"";
        var time = JsonConvert.DeserializeObject<DateTime>(json, converter);
        Assert.Equal(new DateTime(2026, 12, 18, 7, 30, 15), time);
        Assert.Equal(json, JsonConvert.SerializeObject(time, converter));
        Assert.Equal(DateTime.MinValue, JsonConvert.DeserializeObject<DateTime>("\"\"", converter));
        Assert.ThrowsAny<Exception>(() => JsonConvert.DeserializeObject<DateTime>("\"2026-12-18 07:30:15\"", converter));
    }
}
