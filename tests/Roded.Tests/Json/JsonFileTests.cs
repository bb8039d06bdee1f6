/*
 * Checks JsonFile: how it finds a configuration, how it reads values from it and how it changes
 * nested ones. Files are written into the content or the user's folder, or parsed straight from a
 * text by the Parse helper. Parsing first turns character references such as &#65; into
 * characters, which decides what several of the tests expect.
 */
using System;
using System.IO;
using Engine;
using Engine.Objects;
using Roded.Json;

namespace Roded.Tests.Json;

public sealed class JsonFileTests : RodedTest
{
    [Fact]
    public void A_configuration_is_found_for_this_platform_or_for_all()
    {
        Assert.Null(JsonFile.DefaultPathWithKey("Gates", true));
        Write("Configs/Gates.json", """{ "Year": 2 }""");
        Assert.Equal("Configs/Gates", JsonFile.DefaultPathWithKey("Gates", true));
        // With true the file for the platform goes before the plain one, and the file that also
        // has the project's identifier goes before both. With false the plain one is taken.
        Write("Configs/Gates_GooglePlay.json", """{ "Year": 3, ":hash": "x" }""");
        Assert.Equal("Configs/Gates", JsonFile.DefaultPathWithKey("Gates", false));
        var path = JsonFile.DefaultPathWithKey("Gates", true);
        Assert.Equal("Configs/Gates_GooglePlay", path);
        Write("ProjectNaming/UniqueProjectIdentifier.asset.json", """{ "type": "UniqueProjectIdentifier", "_uniqueIdentifier": "Demo" }""");
        Write("Configs/Gates_GooglePlay_Demo.json", "{}");
        Assert.Equal("Configs/Gates_GooglePlay_Demo", JsonFile.DefaultPathWithKey("Gates", true));

        var file = DataAsset.Create<JsonFile>();
        file.Initialize(path);
        // The key is the name up to the underscore, without folder or platform: "Gates_GooglePlay"
        // gives "Gates" and "Cached_1" gives "Cached".
        Assert.Equal(("Gates", 3, "x"), (file.FileKey, file.GetIntValue("Year", 0), file.GetHash()));
        // A path that leads nowhere and an empty one leave the values of the file before as they
        // were.
        file.Initialize("Configs/Nothing");
        file.Initialize("");
        Assert.Equal(3, file.GetIntValue("Year", 0));

        var onDisk = Path.Combine(App.Options.UserFolder, "Cached_1.json");
        File.WriteAllText(onDisk, """{ "Year": 4 }""");
        file.Initialize(onDisk);
        Assert.Equal(("Cached", 4), (file.FileKey, file.GetIntValue("Year", 0)));
    }

    [Fact]
    public void Getters_give_the_default_only_for_what_is_missing()
    {
        var file = Parse("""{ "half": -2.9, "text": "a", "none": null, "yes": true }""");
        // Whole numbers are cut towards zero, so -2.9 gives -2 and not -3.
        Assert.Equal((-2, -2.9f, 7), (file.GetIntValue("half", 0), file.GetFloatValue("half", 0), file.GetIntValue("missing", 7)));
        // A null in the file counts as present: a string comes back as null, and a bool throws
        // below instead of taking the default.
        Assert.Null(file.GetStringValue("none", "default"));
        Assert.True(file.GetBoolValue("yes", false));
        Assert.Throws<InvalidCastException>(() => file.GetStringValue("half", ""));
        Assert.Throws<InvalidCastException>(() => file.GetIntValue("text", 1));
        Assert.Throws<InvalidCastException>(() => file.GetBoolValue("none", true));
        // A text whose outermost value is no object empties the file, so the old "half" is gone.
        file.ParseFromString("[1]");
        Assert.Equal((7, "{}"), (file.GetIntValue("half", 7), file.ToJson(false)));
    }

    [Fact]
    public void What_looks_like_a_reference_comes_back_as_it_was()
    {
        var file = DataAsset.Create<JsonFile>();
        file.Values["sign"] = "&#34; &#x41;";
        // Writing must mask the ampersands, or parsing would turn &#34; into a quote and &#x41;
        // into an A.
        file.ParseFromString(file.ToJson(false));
        Assert.Equal("&#34; &#x41;", file.GetStringValue("sign", ""));
    }

    /// <summary>
    /// References that aren't complete stay as they are. In the last row the reference becomes a
    /// quote that ends the string early, so the rest is read as another key: {"k":"a","b":""}.
    /// </summary>
    [Theory]
    [InlineData("&#65;&#x41;&#x1F60;", "AA\u1F60")]
    [InlineData("&#;&#65 &#x;&#g;", "&#;&#65 &#x;&#g;")]
    [InlineData("a&#34;,\"b\":\"", "a")]
    public void Character_references_are_read_before_the_json(string text, string value)
        => Assert.Equal(value, Parse($$"""{"k":"{{text}}"}""").GetStringValue("k", ""));

    /// <summary>
    /// Null means that nothing changes. A text is turned into the kind of the value it replaces, so
    /// "5" becomes 5 and "five" is refused. A list without an index passes the change to each of
    /// its items, an index past its end does nothing, and a text given for a list is split at the
    /// commas with its spaces kept.
    /// </summary>
    [Theory]
    [InlineData("a.b", "5", """{"a":{"b":5}, "items":[{"x":1}, {"x":2}], "list":[1, 2]}""")]
    [InlineData("a.c", "5", null)]
    [InlineData("a", "5", null)]
    [InlineData("a.b", "five", null)]
    [InlineData("list[0]", 9, """{"a":{"b":1}, "items":[{"x":1}, {"x":2}], "list":[9, 2]}""")]
    [InlineData("list[7]", 9, null)]
    [InlineData("items.x", 3, """{"a":{"b":1}, "items":[{"x":3}, {"x":3}], "list":[1, 2]}""")]
    [InlineData("items[1].x", 3, """{"a":{"b":1}, "items":[{"x":1}, {"x":3}], "list":[1, 2]}""")]
    [InlineData("list", "a, b", """{"a":{"b":1}, "items":[{"x":1}, {"x":2}], "list":["a", " b"]}""")]
    [InlineData("list", "ArrayList[2]", null)]
    public void Nested_values_change_where_they_exist(string path, object value, string expected)
    {
        const string Before = """{"a":{"b":1}, "items":[{"x":1}, {"x":2}], "list":[1, 2]}""";
        var file = Parse(Before);
        JsonFile.SetNestedValue(path, file.Values, value);
        // Sorted keys make the text the same in each run, as the table has no order of its own.
        Assert.Equal(expected ?? Before, file.ToJson(sortKeysAlphabetically: true));
    }

    private static JsonFile Parse(string text)
    {
        var file = DataAsset.Create<JsonFile>();
        file.ParseFromString(text);
        return file;
    }
}
