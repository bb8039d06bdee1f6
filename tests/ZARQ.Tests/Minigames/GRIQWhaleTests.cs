using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Minigames.GRIQ;
using static ZARQ.Minigames.GRIQ.GRIQWhaleSpot;

namespace ZARQ.Tests.Minigames;

/// <summary>How muddy whales are, and how that comes off.</summary>
public sealed class GRIQWhaleTests : GameTest
{
    private static readonly string[] s_looks = ["Blue", "Mint", "Rose"];

    public GRIQWhaleTests()
    {
        Array.ForEach(s_looks, looks => Write($"{looks}.template.json", """{ "components": ["SkinnedRenderer"] }"""));
        Write("Mud.material.json", """{ "shader": "Plain" }""");
        Write("Colours.asset.json", """{ "type": "SmoothieColorData", "m_ColorDatas": [{ "m_FruitType": "BLUE", "m_Color": "#7b5a45" }] }""");
        Write("Spot.template.json", """
            {
              "needs": ["kind"],
              "components": [{ "type": "GRIQWhaleSpot", "m_WhaleSpotSize": "$kind", "m_Collider": ".", "m_VisualAnchor": "Mud", "m_SplatsRenderers": ["Mud"], "m_SmoothieColorData": "Colours" }, "SphereCollider"],
              "children": [{ "name": "Mud", "components": [{ "type": "MeshRenderer", "SharedMaterials": ["Mud"] }] }]
            }
            """);
    }

    [Theory]
    [InlineData("SMALL", 3, 4, 4, 1, 1)]
    [InlineData("MEDIUM", 4, 5, 2, 5, 1)]
    [InlineData("BIG", 5, 6, 1, 2, 6)]
    public void Large_whales_have_more_and_larger_mud(string size, int fewest, int most, int mostSmall, int mostMedium, int mostBig)
    {
        var whale = MakeWhale(size);
        for (var time = 0; time < 40; time++)
        {
            whale.SpawnSpots();
            Assert.InRange(whale.CurrentWhaleSpots.Count, fewest, most);
            Assert.InRange(Count(eWhaleSpotSize.SMALL), 0, mostSmall);
            Assert.InRange(Count(eWhaleSpotSize.MEDIUM), 0, mostMedium);
            Assert.InRange(Count(eWhaleSpotSize.BIG), size == "BIG" ? 2 : 0, mostBig);
        }

        int Count(eWhaleSpotSize of) => whale.CurrentWhaleSpots.Count(spot => spot.WhaleSpotSize == of);
    }

    [Fact]
    public void A_spot_goes_in_half_seconds_of_water_and_waits_between_them()
    {
        var whale = MakeWhale("SMALL");
        var washed = 0;
        whale.OnWhaleWashDone += () => washed++;
        whale.SpawnSpots();
        foreach (var spot in whale.CurrentWhaleSpots.ToArray())
        {
            var steps = 0;
            for (; !spot.IsDone; steps++)
            {
                // Again while the first is under way: that doesn't count.
                spot.Wash();
                spot.Wash();
                Pass(0.5f);
                Pass(3);
            }
            Assert.Equal((int)spot.WhaleSpotSize * 2, steps);
        }
        Assert.Equal(1, washed);

        void Pass(float seconds)
        {
            for (var left = seconds; left > 0; left -= 0.05f)
            {
                whale.ManualUpdate(0.05f);
            }
        }
    }

    [Fact]
    public void Each_whale_is_somebody_else_until_all_have_been_there_and_nobody_comes_twice_in_a_row()
    {
        var whale = MakeWhale("SMALL");
        foreach (var looks in s_looks)
        {
            Resources.Load<SceneObject>(looks).GetComponent<SkinnedRenderer>().Mesh = new Mesh { Name = looks };
        }
        var visitors = new List<SceneObject>();
        var seen = Enumerable.Range(0, 12).Select(_ =>
        {
            whale.ChangeLooks(visitors);
            return whale.GetComponent<SkinnedRenderer>().Mesh.Name;
        }).ToArray();
        Assert.Equal(s_looks.Order(), seen[..s_looks.Length].Order());
        Assert.All(seen.Zip(seen[1..]), static pair => Assert.NotEqual(pair.First, pair.Second));
    }

    private GRIQWhale MakeWhale(string size)
    {
        var kinds = "SMALL MEDIUM BIG".Split(' ').SelectMany(static kind => Enumerable.Range(1, 6).Select(number => (Name: kind + number, Kind: kind))).ToArray();
        Write("Whale.template.json", $$"""
            {
              "components": [
                { "type": "AnimationController", "as": "moves" }, "SkinnedRenderer",
                { "type": "GRIQWhale", "m_Looks": ["res:Blue", "res:Mint", "res:Rose"], "m_WhaleSize": "{{size}}", "m_AnimationController": "moves", "m_BobblingAnchor": ".", "m_WhaleSpots": [{{string.Join(", ", kinds.Select(static spot => $"\"{spot.Name}\""))}}] }
              ],
              "children": [{{string.Join(", ", kinds.Select(static spot => $$"""{ "name": "{{spot.Name}}", "use": "Spot", "with": { "kind": "{{spot.Kind}}" } }"""))}}]
            }
            """);
        var whale = Instantiate(Resources.Load<SceneObject>("Whale")).GetComponent<GRIQWhale>();
        whale.Initialize();
        return whale;
    }
}
