using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Procedural.StagedParametric;

/// <summary>A kind of tile: its colour on maps, and its looks, depending on its neighbours.</summary>
[Serializable]
public class TileDefinition
{
    [Authored]
    private string _name;

    [Authored]
    private Color32 _color;

    [Authored]
    private string _prefabPath;

    [Authored]
    private bool _randomizeRotation = true;

    [Authored]
    private List<TileRule> _rules = [];

    [Authored]
    private string _texturePath;

    [Authored]
    private List<TileVariant> _variants = [];

    [Authored]
    private float _weight;

    public string Name { get => _name; set => _name = value; }

    public Color32 Color { get => _color; set => _color = value; }

    public string PrefabPath { get => _prefabPath; set => _prefabPath = value; }

    public bool RandomizeRotation { get => _randomizeRotation; set => _randomizeRotation = value; }

    public List<TileRule> Rules { get => _rules; set => _rules = value; }

    public string TexturePath { get => _texturePath; set => _texturePath = value; }

    public List<TileVariant> Variants { get => _variants; set => _variants = value; }

    /// <summary>Of <see cref="PrefabPath"/> itself among the variants.</summary>
    public float Weight { get => _weight; set => _weight = value; }

    /// <summary>The look of the first rule that fits the neighbours; null if none does.</summary>
    /// <param name="neighborsMasks">For each type of tile, the sides on which such neighbours lie.</param>
    /// <param name="rotation">The turn of the look in degrees.</param>
    public string GetPrefabPath(IReadOnlyDictionary<string, string> neighborsMasks, out int rotation)
    {
        foreach (var rule in Rules)
        {
            if (rule.NeighborType is { } type && neighborsMasks.TryGetValue(type, out var mask) && rule.IsRotatedMatch(TileRule.ToCircularMask(mask)) is >= 0 and var turned)
            {
                rotation = turned;
                return rule.PrefabPath;
            }
        }
        rotation = 0;
        return null;
    }

    /// <param name="random">A generator with a known seed gives the same looks again.</param>
    public string GetRandomVariantPrefabPath(Random random = null)
    {
        var total = Weight + Variants.Sum(static variant => variant.Weight);
        var drawn = total * (random?.NextSingle() ?? SharedRandom.Value);
        foreach (var variant in Variants)
        {
            if (drawn < variant.Weight)
            {
                return variant.PrefabPath;
            }
            drawn -= variant.Weight;
        }
        return PrefabPath;
    }
}
