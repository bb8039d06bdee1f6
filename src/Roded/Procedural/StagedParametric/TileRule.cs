using System;
using System.Linq;
using Engine.Content;
using Engine.Objects;

namespace Roded.Procedural.StagedParametric;

/// <summary>
/// A look for tiles with certain neighbours. In content the neighbours are eight digits from the upper left to the lower right, without
/// the tile itself. They are kept as a ring, in which a quarter turn moves them by two bits.
/// </summary>
[Serializable]
public class TileRule : IContentHooks
{
    private const int Neighbors = 8;

    // Where each bit of the ring stands in the written mask: round it clockwise, from the upper left.
    private static readonly int[] s_ring = [0, 1, 2, 4, 7, 6, 5, 3];

    [Authored]
    private string _neighborsMask;

    [Authored]
    private string _neighborType;

    [Authored]
    private string _prefabPath;

    [Authored]
    private byte _neighborsCircularMask;

    public string NeighborsMask
    {
        get => _neighborsMask;
        set => (_neighborsMask, _neighborsCircularMask) = (value, ToCircularMask(value));
    }

    public string NeighborType { get => _neighborType; set => _neighborType = value; }

    public string PrefabPath { get => _prefabPath; set => _prefabPath = value; }

    public static byte ToCircularMask(string humanReadableMask)
    {
        var mask = humanReadableMask.Replace(" ", "", StringComparison.Ordinal);
        if (mask.Length != Neighbors)
        {
            throw new ArgumentException("The mask needs to be 8 characters long");
        }
        return Convert.ToByte(string.Concat(s_ring.Select(place => mask[place])), 2);
    }

    /// <summary>Whether all neighbours of the rule are there; others may be there as well.</summary>
    public bool IsExactMatch(byte mask) => (_neighborsCircularMask & mask) == _neighborsCircularMask;

    /// <summary>By how many degrees the look must be turned to fit: 0, 90, 180 or 270, and -1 if it doesn't.</summary>
    public int IsRotatedMatch(byte mask)
    {
        for (var rotation = 0; rotation < 360; rotation += 90)
        {
            if (IsExactMatch(mask))
            {
                return rotation;
            }
            mask = RotateLeft(mask, 2);
        }
        return -1;
    }

    public static byte RotateLeft(byte value, int offset) => (byte)(value << offset | value >> Neighbors - offset);

    void IContentHooks.BeforeWrite()
    {
    }

    // Content fills the written mask past its property.
    void IContentHooks.AfterRead()
    {
        if (_neighborsMask is not null)
        {
            NeighborsMask = _neighborsMask;
        }
    }
}
