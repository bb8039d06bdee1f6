using System;
using System.Collections.Generic;
using System.Linq;

namespace Engine.Land;

/// <summary>A map that is written, a letter for each tile.</summary>
public sealed class LetterMap : TileMap
{
    /// <summary>From north to south. A blank is a place outside the map.</summary>
    public List<string> Rows = [];

    /// <summary>The same rows with a digit for each height; a place without one has height 0.</summary>
    public List<string> Heights = [];

    public override int Width => Rows.Concat(Heights).Select(static row => row.Length).DefaultIfEmpty().Max();

    public override int Depth => Math.Max(Rows.Count, Heights.Count);

    public override string? KindAt(int x, int y) => Letter(Rows, x, y) is var letter and not ' ' ? letter.ToString() : null;

    public override int HeightAt(int x, int y) => Letter(Heights, x, y) is >= '0' and <= '9' and var digit ? digit - '0' : 0;

    private char Letter(List<string> rows, int x, int y)
    {
        var row = Depth - 1 - y;
        return row >= 0 && row < rows.Count && x >= 0 && x < rows[row].Length ? rows[row][x] : ' ';
    }
}
