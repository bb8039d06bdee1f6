using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;

namespace Roded.Procedural.StagedParametric;

/// <summary>A step in which a world is made by rules: tiles that pass all of its tests become something else.</summary>
[Serializable]
public abstract class Mutator
{
    public delegate bool TileTest(World world, int x, int y);

    /// <summary>All tests run for each tile, even after one has failed, so that they always draw the same random numbers.</summary>
    public List<TileTest> Tests;

    [Authored]
    private string _name;

    [Authored]
    private float _chancePerTile = 1;

    [Authored]
    private string _changeToType = "Default";

    [Authored]
    private string _ifType = "Default";

    [Authored]
    private bool? _isEdge;

    protected Mutator()
    {
        _name = GetType().Name;
        Tests = [DoesTilePassTypeTest, DoesTilePassChanceToChangeTest, DoesTilePassEdgeTest];
    }

    public float ChancePerTile { get => _chancePerTile; set => _chancePerTile = value; }

    public string ChangeToType { get => _changeToType; set => _changeToType = value; }

    public string IfType { get => _ifType; set => _ifType = value; }

    /// <summary>True for the border only, false for all within it.</summary>
    public bool? IsEdge { get => _isEdge; set => _isEdge = value; }

    /// <summary>The name, for lists of the steps.</summary>
    public override string ToString() => _name;

    public virtual void Run(World world)
    {
        // All tiles are tested before the first one changes.
        var hasPassed = world.HasPassedAllTests;
        SetAll(hasPassed, false);
        for (var x = 0; x < hasPassed.GetLength(0); x++)
        {
            for (var y = 0; y < hasPassed.GetLength(1); y++)
            {
                hasPassed[x, y] = DoesTilePassAllTests(world, x, y);
            }
        }
        for (var x = 0; x < hasPassed.GetLength(0); x++)
        {
            for (var y = 0; y < hasPassed.GetLength(1); y++)
            {
                if (hasPassed[x, y])
                {
                    world.Tiles[x, y].Type = ChangeToType;
                }
            }
        }
    }

    public bool DoesTilePassAllTests(World world, int x, int y) => Tests.Count(test => test(world, x, y)) == Tests.Count;

    public bool DoesTilePassTypeTest(World world, int x, int y) => world.Tiles[x, y].Type == IfType;

    public bool DoesTilePassChanceToChangeTest(World world, int x, int y) => world.Draw() <= ChancePerTile;

    public bool DoesTilePassEdgeTest(World world, int x, int y)
    {
        var size = world.Definition.Dimensions;
        return IsEdge is null || IsEdge == (x == 0 || y == 0 || x == size.X - 1 || y == size.Y - 1);
    }

    public static void SetAll<T>(T[,] array, T value)
    {
        ArgumentNullException.ThrowIfNull(array);
        for (var x = 0; x < array.GetLength(0); x++)
        {
            for (var y = 0; y < array.GetLength(1); y++)
            {
                array[x, y] = value;
            }
        }
    }
}
