/*
 * Runs its base's pass over a world Iterations times, so that a later pass counts what an earlier
 * one changed. The constructor puts DoesTilePassNeighborTypeTest into Tests, which reads the
 * world's tiles and changes nothing.
 */
using System;
using Engine.Objects;
using Roded.Types;

namespace Roded.Procedural.StagedParametric.Mutators;

/// <summary>Lets a type of tile grow where enough of its neighbours are alike: lakes, woods.</summary>
[Serializable]
public sealed class CellularAutomata : Mutator
{
    [Authored]
    private int _iterations = 1;

    [Authored]
    private string _neighborType = "Default";

    [Authored]
    private MinMaxInt _neighborsCount = new(1, 8);

    public CellularAutomata() => Tests.Add(DoesTilePassNeighborTypeTest);

    public int Iterations { get => _iterations; set => _iterations = value; }

    public string NeighborType { get => _neighborType; set => _neighborType = value; }

    /// <summary>Both ends included.</summary>
    public MinMaxInt NeighborsCount { get => _neighborsCount; set => _neighborsCount = value; }

    public override void Run(World world)
    {
        // With 0 or less the world stays as it is.
        for (var i = 0; i < Iterations; i++)
        {
            base.Run(world);
        }
    }

    public bool DoesTilePassNeighborTypeTest(World world, int x, int y)
    {
        var size = world.Definition.Dimensions;
        var count = 0;
        // The square is cut at the world's border, so a corner tile has only 3 neighbours and a
        // minimum of 4 can't be met there.
        for (var i = Math.Max(x - 1, 0); i <= Math.Min(x + 1, size.X - 1); i++)
        {
            for (var j = Math.Max(y - 1, 0); j <= Math.Min(y + 1, size.Y - 1); j++)
            {
                // The tile itself doesn't count, which leaves 8 at most.
                count += (i != x || j != y) && world.Tiles[i, j].Type == NeighborType ? 1 : 0;
            }
        }
        return count >= NeighborsCount.Min && count <= NeighborsCount.Max;
    }
}
