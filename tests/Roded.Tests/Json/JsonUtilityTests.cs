/*
 * Checks that JsonUtility tells valid JSON from invalid, and that it lays texts out and flattens
 * them into pairs of path and value.
 */
using System.Collections.Generic;
using System.Linq;
using Roded.Json;

namespace Roded.Tests.Json;

public sealed class JsonUtilityTests : RodedTest
{
    /// <summary>
    /// Reading ends at a zero character, so the brace behind it does no harm, while the same brace
    /// without the zero makes the text invalid. Each refusal is logged once.
    /// </summary>
    [Theory]
    [InlineData("""{"a":1}""", true)]
    [InlineData("{\"a\":1}\0 {", true)]
    [InlineData("7", true)]
    [InlineData("{\"a\":1} {", false)]
    [InlineData("", false)]
    public void What_follows_a_zero_does_not_count(string json, bool isValid)
    {
        Assert.Equal(isValid, JsonUtility.IsValid(json));
        Assert.Equal(isValid ? 0 : 1, Complaints.Count);
    }

    [Fact]
    public void Texts_are_laid_out_and_flattened()
    {
        const string Json = """{"a":{"b":[1,{"c":"2020-01-01T00:00:00Z"}]},"d":[],"e":{}}""";
        // Going to the laid-out form and back must give the same text, so the date has to stay a
        // string as it was written.
        Assert.Equal(Json, JsonUtility.Format(JsonUtility.Format(Json, prettyPrint: true), prettyPrint: false));
        // Empty lists and objects have nothing inside to name, so they get an entry of their own
        // and aren't lost.
        Assert.Equal(["a.b[0]=1", "a.b[1].c=2020-01-01T00:00:00Z", "d=[]", "e={}"], JsonUtility.FlattenJson(Json).Select(pair => $"{pair.Key}={pair.Value}"));
        Assert.Contains("\n    \"a\": 1", JsonUtility.Serialize(new Dictionary<string, int> { ["a"] = 1 }));
    }
}
