using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Roded.Types;

namespace Roded.Tests.Types;

public sealed class SerializableCollectionsTests : RodedTest
{
    private Paints Load(string fields)
    {
        Write("Paints.template.json", $$"""{ "components": [{ "type": "Paints", {{fields}} }] }""");
        return Resources.Load<Paints>("Paints");
    }

    [Fact]
    public void Pairs_become_a_map_that_copies_take_along()
    {
        var paints = Load("""
            "Colors": { "KeyValuePairList": [{ "_key": "red", "_value": "#ff0000" }, { "_key": "red", "_value": "#00ff00" }, { "_key": "", "_value": "#0000ff" }] },
            "Numbers": { "KeyValuePairList": [{ "_key": "a", "_value": 1 }, { "_key": "b", "_value": 2 }, { "_key": "a", "_value": 3 }] }
            """);
        Assert.Equal(["red", "red1", "2"], paints.Colors.Keys);
        Assert.Equal((2, 1), (paints.Numbers.Count, paints.Numbers["a"]));
        paints.Numbers["c"] = 4;
        Assert.True(paints.Numbers.Remove(new KeyValuePair<string, int>("b", 99)));
        var copy = Instantiate(paints);
        Assert.Equal([("a", 1), ("c", 4)], copy.Numbers.Select(pair => (pair.Key, pair.Value)));
        Assert.Equal(Color.Blue, copy.Colors["2"]);
        copy.Numbers.Clear();
        Assert.Equal(2, paints.Numbers.Count);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Two_lists_rule_over_their_map()
    {
        var paints = Load("""
            "Parallel": { "_keys": ["x", null, "y"], "_values": [1, 2, 3] }, "Rows": [[1, 2], [3]]
            """);
        paints.Parallel["z"] = 4;
        var copy = Instantiate(paints);
        Assert.Equal([("x", 1), ("y", 3)], copy.Parallel.Select(pair => (pair.Key, pair.Value)));
        Assert.Equal([[1, 2], [3]], copy.Rows);
    }

    [Fact]
    public void A_new_name_that_is_taken_too_is_an_error()
    {
        var colors = new StringColorDictionary();
        foreach (var name in new[] { "a2", "a", "a" })
        {
            colors.KeyValuePairList.Add(new SerializableKeyValuePair<string, Color> { Key = name });
        }
        Assert.Throws<ArgumentException>(colors.AfterRead);
        Assert.Equal(2, colors.Count);
    }

    internal sealed class Paints : SceneComponent
    {
        public StringColorDictionary Colors = [];
        public EditableSerializableDictionary<string, int, SerializableKeyValuePair<string, int>> Numbers = [];
        public SerializableDictionary<string, int> Parallel = [];
        public List<SerializableList<int>> Rows = [];
    }
}
