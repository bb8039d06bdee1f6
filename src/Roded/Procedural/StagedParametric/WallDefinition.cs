/*
 * Picks the prefab for a wall: the first rule that fits the types on both sides decides, and
 * PrefabPath serves if none does.
 */
using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Procedural.StagedParametric;

/// <summary>A kind of wall, and its looks, depending on the tiles on both sides.</summary>
[Serializable]
public class WallDefinition
{
    [Authored]
    private string _name;

    [Authored]
    private string _prefabPath;

    [Authored]
    private List<WallRule> _rules = [];

    public string Name { get => _name; set => _name = value; }

    public string PrefabPath { get => _prefabPath; set => _prefabPath = value; }

    public List<WallRule> Rules { get => _rules; set => _rules = value; }

    public string GetPrefabPath(Wall wall)
    {
        ArgumentNullException.ThrowIfNull(wall);
        // Order counts: a rule that names neither type fits each wall and hides those after it.
        var rule = Rules?.Find(rule => (rule.CeilingType is null || rule.CeilingType == wall.CeilingType) && (rule.FloorType is null || rule.FloorType == wall.FloorType));
        return rule is null ? PrefabPath : rule.PrefabPath;
    }
}
