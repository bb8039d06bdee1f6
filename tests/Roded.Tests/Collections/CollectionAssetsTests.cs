using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Objects;
using Roded.Collections.Assets;

namespace Roded.Tests.Collections;

public sealed class CollectionAssetsTests : RodedTest
{
    [Fact]
    public void A_map_asset_keeps_its_lists_in_step()
    {
        var prices = Load<Prices>("""{ "type": "Prices", "_keys": ["bone", "ball"], "_values": [1, 2] }""");
        prices["ball"] = 5;
        prices["stick"] = 3;
        prices.Add("hat", 4);
        Assert.True(prices.Remove("bone"));
        Assert.False(prices.Remove("bone"));
        Assert.Equal([("ball", 5), ("stick", 3), ("hat", 4)], Instantiate(prices).Select(pair => (pair.Key, pair.Value)));
        Assert.Equal("key", Assert.Throws<ArgumentException>(() => prices.Add("hat", 1)).Message);
        Assert.Equal("key", Assert.Throws<KeyNotFoundException>(() => prices["bone"]).Message);
        Assert.Throws<ArgumentNullException>("key", () => prices[null]);
        Assert.Throws<ArgumentOutOfRangeException>("arrayIndex", () => prices.CopyTo(new KeyValuePair<string, int>[3], 1));
        Assert.Empty(Load<Prices>("""{ "type": "Prices", "_keys": ["bone", "ball"], "_values": [1] }"""));
    }

    [Fact]
    public void A_set_asset_holds_each_item_once()
    {
        var names = Load<Names>("""{ "type": "Names", "_items": ["a", "b", "a"] }""");
        Assert.Equal(2, names.Count);
        Assert.False(names.Add("b"));
        names.UnionWith(["c"]);
        Assert.Equal(["a", "b", "c"], Instantiate(names));
        Assert.True(names.IsSupersetOf(["a", "c"]));
        Assert.Throws<ArgumentException>("arrayIndex", () => names.CopyTo(new string[3], 1));
    }

    [Fact]
    public void A_read_only_asset_answers_and_refuses()
    {
        var steps = Load<Steps>("""{ "type": "Steps", "_items": [4, 5], "_isReadOnly": true }""");
        Assert.Equal((2, 5, 0), (steps.Count, steps[1], steps.IndexOf(4)));
        foreach (var change in new Action[] { () => steps.Add(1), () => steps.Insert(0, 1), () => steps.Remove(4), () => steps.RemoveAt(0), () => steps[0] = 1, steps.Clear })
        {
            Assert.Throws<NotSupportedException>(change);
        }
        Assert.Throws<ArgumentOutOfRangeException>("index", () => steps.Insert(3, 1));
        Assert.Equal([4, 5], steps);
    }

    private T Load<T>(string text) where T : DataAsset
    {
        Write("Asset.asset.json", text);
        return Resources.Load<T>("Asset");
    }

    internal sealed class Prices : DictionaryAsset<string, int>;

    internal sealed class Names : SetAsset<string>;

    internal sealed class Steps : ListAsset<int>;
}
