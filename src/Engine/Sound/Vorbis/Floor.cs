/*
 * Scales a spectrum by straight lines between points, whose places come from the setup and whose
 * heights come from each packet. The constructor reads the places and finds the neighbours of each
 * point. Read fills the caller's span with the told numbers, then Shape turns them, in that same
 * span, into true heights, using HeightBetween and Difference, and lets Draw multiply the
 * spectrum. As Shape overwrites what it was given, it must run once after a Read that returned
 * true.
 */
using System;
using System.IO;

namespace Engine.Sound.Vorbis;

/// <summary>The rough shape of a spectrum: a line through a few points, whose heights are told in each packet.</summary>
internal sealed class Floor
{
    /// <summary>Two at the ends, and up to 31 groups of eight.</summary>
    public const int MostPoints = 250;

    private static readonly float[] s_loudness = MakeLoudness();

    private readonly int[] _groups;
    private readonly Group[] _kinds;
    private readonly int _multiplier;
    private readonly int _range;

    // Where the points stand; the two before each are the nearest to its left and right among those told earlier.
    private readonly int[] _places;
    private readonly int[] _lefts;
    private readonly int[] _rights;
    private readonly int[] _order;

    /// <summary>
    /// Without choice bits, Choice is null and Heights has one entry. A null in Heights tells 0 for
    /// its point and takes no bits.
    /// </summary>
    private readonly record struct Group(int Size, int ChoiceBits, Codebook? Choice, Codebook?[] Heights);

    public Floor(ref BitReader bits, Codebook[] books)
    {
        _groups = new int[bits.Read(5)];
        var kinds = 0;
        for (var i = 0; i < _groups.Length; i++)
        {
            _groups[i] = bits.Read(4);
            // The highest kind in use sets how many are read, so an unused one below it still
            // takes its bits.
            kinds = Math.Max(kinds, _groups[i] + 1);
        }
        _kinds = new Group[kinds];
        for (var i = 0; i < kinds; i++)
        {
            var (size, choiceBits) = (bits.Read(3) + 1, bits.Read(2));
            var choice = choiceBits > 0 ? books[bits.Read(8)] : null;
            var heights = new Codebook?[1 << choiceBits];
            for (var j = 0; j < heights.Length; j++)
            {
                var book = bits.Read(8);
                heights[j] = book > 0 ? books[book - 1] : null;
            }
            _kinds[i] = new Group(size, choiceBits, choice, heights);
        }
        _multiplier = bits.Read(2) + 1;
        // Keeps a height times the multiplier inside the 256 entries of s_loudness: 255, 254, 255
        // and 252 at most.
        _range = _multiplier switch { 1 => 256, 2 => 128, 3 => 86, _ => 64 };
        _places = ReadPlaces(ref bits);
        _order = new int[_places.Length];
        _lefts = new int[_places.Length];
        _rights = new int[_places.Length];
        for (var i = 0; i < _places.Length; i++)
        {
            _order[i] = i;
            (_lefts[i], _rights[i]) = (0, 1);
            // With places 0, 128, 64 and 32, the last point gets point 0 as its left and point 2
            // as its right.
            for (var j = 2; j < i; j++)
            {
                _lefts[i] = _places[j] < _places[i] && _places[j] > _places[_lefts[i]] ? j : _lefts[i];
                _rights[i] = _places[j] > _places[i] && _places[j] < _places[_rights[i]] ? j : _rights[i];
            }
        }
        // Sorts a copy, as _places must stay in the order of telling. Equal places end up side by
        // side, and refusing them keeps the widths in HeightBetween and Draw above zero.
        Array.Sort((int[])_places.Clone(), _order);
        for (var i = 1; i < _order.Length; i++)
        {
            if (_places[_order[i]] == _places[_order[i - 1]])
            {
                throw new InvalidDataException("Two points of a floor stand at one place.");
            }
        }
    }

    /// <summary>Reads the heights of a packet; false when this channel is silent.</summary>
    public bool Read(ref BitReader bits, Span<int> heights)
    {
        if (!bits.ReadFlag())
        {
            return false;
        }
        // A range of 86 takes 7 bits, which can hold up to 127, hence the limit.
        heights[0] = Math.Min(bits.Read(Codebook.BitsOf(_range - 1)), _range - 1);
        heights[1] = Math.Min(bits.Read(Codebook.BitsOf(_range - 1)), _range - 1);
        var at = 2;
        foreach (var group in _groups)
        {
            var (size, choiceBits, choice, books) = _kinds[group];
            var choices = Math.Max(0, choice?.Read(ref bits) ?? 0);
            for (var i = 0; i < size; i++)
            {
                // The lowest bits of the choice pick the book for this point, the next ones that
                // for the following point. A missing word counts as 0.
                heights[at++] = Math.Max(0, books[choices & ((1 << choiceBits) - 1)]?.Read(ref bits) ?? 0);
                choices >>= choiceBits;
            }
        }
        return !bits.IsPastEnd;
    }

    /// <summary>Gives a spectrum the shape that these heights tell.</summary>
    public void Shape(Span<int> heights, Span<float> spectrum)
    {
        Span<bool> isTold = stackalloc bool[_places.Length];
        isTold[0] = isTold[1] = true;
        // Neighbours have lower indices, so their heights are already true ones here.
        for (var i = 2; i < _places.Length; i++)
        {
            int left = _lefts[i], right = _rights[i];
            var expected = HeightBetween(_places[left], heights[left], _places[right], heights[right], _places[i]);
            var told = heights[i];
            isTold[i] = told != 0;
            if (told != 0)
            {
                // The line must bend at both neighbours too, since this height was told relative
                // to them. Points left untold are not drawn to, but still serve to predict later
                // ones.
                isTold[left] = isTold[right] = true;
            }
            heights[i] = Math.Clamp(expected + Difference(told, expected), 0, _range - 1);
        }
        int x = 0, y = heights[0] * _multiplier;
        foreach (var i in _order.AsSpan(1))
        {
            if (isTold[i])
            {
                var (nextX, nextY) = (_places[i], heights[i] * _multiplier);
                Draw(spectrum, x, y, nextX, nextY);
                (x, y) = (nextX, nextY);
            }
        }
        // Goes on level to the end of the spectrum; x + 1 keeps the width above zero when the
        // points reach that far.
        Draw(spectrum, x, y, Math.Max(x + 1, spectrum.Length), y);
    }

    // Small steps go up and down in turn; past the nearer border there is only one way left to go.
    private int Difference(int told, int expected)
    {
        var (above, below) = (_range - expected, expected);
        // With a range of 128 and 10 expected, 4 means 2 up and 5 means 3 down. From 20 on only up
        // is left, so 20 means 10 up.
        if (told >= 2 * Math.Min(above, below))
        {
            return above > below ? told - below : above - told - 1;
        }
        return (told & 1) != 0 ? -((told + 1) / 2) : told / 2;
    }

    private static int HeightBetween(int x0, int y0, int x1, int y1, int x)
    {
        // Dividing the absolute height rounds towards y0 whether the line rises or falls.
        var way = Math.Abs(y1 - y0) * (x - x0) / (x1 - x0);
        return y1 < y0 ? y0 - way : y0 + way;
    }

    private static void Draw(Span<float> spectrum, int x0, int y0, int x1, int y1)
    {
        var (width, height) = (x1 - x0, y1 - y0);
        // Whole numbers only: the remainder gathers in owed and moves y one further when it fills
        // a width. From (0, 10) to (4, 4) the heights are 10, 9, 7, 6; x1 itself is left to the
        // next line.
        var step = height / width;
        var rest = Math.Abs(height) - (Math.Abs(step) * width);
        var direction = height < 0 ? -1 : 1;
        var (y, owed) = (y0, 0);
        for (var x = x0; x < Math.Min(x1, spectrum.Length); x++)
        {
            spectrum[x] *= s_loudness[y];
            y += step;
            owed += rest;
            if (owed >= width)
            {
                owed -= width;
                y += direction;
            }
        }
    }

    private int[] ReadPlaces(ref BitReader bits)
    {
        var size = bits.Read(4);
        var count = 2;
        foreach (var group in _groups)
        {
            count += _kinds[group].Size;
        }
        var places = new int[count];
        places[1] = 1 << size;
        for (var i = 2; i < count; i++)
        {
            places[i] = bits.Read(size);
        }
        return places;
    }

    // 256 steps over 140 decibels.
    private static float[] MakeLoudness()
    {
        var loudness = new float[256];
        for (var i = 0; i < loudness.Length; i++)
        {
            // The last entry is 1, so a floor can only lower a spectrum or leave it as it is.
            loudness[i] = (float)Math.Pow(10, (i - 255) * 7 / 256.0);
        }
        return loudness;
    }
}
