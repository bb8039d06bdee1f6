using System;
using System.IO;

namespace Engine.Sound.Vorbis;

/// <summary>Words of different lengths, each of which stands for a number and, in most books, for a few values in a row.</summary>
internal sealed class Codebook
{
    /// <summary>Words up to this many bits are found in one step.</summary>
    private const int ShortWord = 10;

    private const int MostValues = 1 << 20;
    private const int NoLength = 0;

    // For each possible beginning: length and number of a short word, or the branch (as its complement) where a long one goes on.
    private readonly int[] _starts = new int[1 << ShortWord];

    // Two for each branch, for a 0 and a 1: another branch, the complement of a word's number, or 0 for nothing.
    private readonly int[] _branches;
    private int _branchCount = 1;

    public Codebook(ref BitReader bits)
    {
        if (bits.Read(24) != 0x564342)
        {
            throw new InvalidDataException("A codebook doesn't start as one.");
        }
        var (dimensions, words) = (bits.Read(16), bits.Read(24));
        if ((long)dimensions * words > MostValues || words > MostValues)
        {
            throw new InvalidDataException("A codebook is larger than any sound needs.");
        }
        Dimensions = dimensions;
        var lengths = ReadLengths(ref bits, words);
        _branches = new int[2 * Math.Max(1, lengths.Length * 2)];
        Plant(lengths);
        for (var start = 0; start < _starts.Length; start++)
        {
            _starts[start] = Follow(start);
        }
        Values = ReadValues(ref bits, lengths.Length);
    }

    /// <summary>How many values a word stands for.</summary>
    public int Dimensions { get; }

    /// <summary>Those of the first word, then those of the second …; empty when the words are only numbers.</summary>
    public float[] Values { get; }

    /// <summary>The number of the next word, or -1 where there is none.</summary>
    public int Read(ref BitReader bits)
    {
        var start = _starts[bits.Peek(ShortWord)];
        if (start >= 0)
        {
            bits.Skip(start >> 24);
            return bits.IsPastEnd ? -1 : start & 0xffffff;
        }
        bits.Skip(ShortWord);
        var branch = ~start;
        while (branch > 0)
        {
            branch = _branches[(branch * 2) + bits.Read(1)];
        }
        return bits.IsPastEnd ? -1 : ~branch;
    }

    private static int[] ReadLengths(ref BitReader bits, int count)
    {
        var lengths = new int[count];
        if (bits.ReadFlag())
        {
            var length = bits.Read(5) + 1;
            for (var i = 0; i < count; length++)
            {
                var same = bits.Read(BitsOf(count - i));
                lengths.AsSpan(i, same).Fill(length);
                i += same;
                if (length > 32)
                {
                    throw new InvalidDataException("A codebook has words that are too long.");
                }
            }
            return lengths;
        }
        var hasGaps = bits.ReadFlag();
        for (var i = 0; i < count; i++)
        {
            lengths[i] = !hasGaps || bits.ReadFlag() ? bits.Read(5) + 1 : NoLength;
        }
        return lengths;
    }

    /// <summary>How many bits a number takes; 0 takes none.</summary>
    public static int BitsOf(int number) => 32 - int.LeadingZeroCount(number);

    // Each word in turn takes the first free place of its length.
    private void Plant(int[] lengths)
    {
        Span<uint> free = stackalloc uint[33];
        free.Clear();
        var count = 0;
        var only = 0;
        for (var word = 0; word < lengths.Length; word++)
        {
            var length = lengths[word];
            if (length == NoLength)
            {
                continue;
            }
            var code = free[length];
            if (length < 32 && code >> length != 0)
            {
                throw new InvalidDataException("A codebook has more words than there is room for.");
            }
            Plant(code, length, word);
            (count, only) = (count + 1, word);
            for (var i = length; i > 0; i--)
            {
                if ((free[i] & 1) != 0)
                {
                    free[i] = i == 1 ? free[1] + 1 : free[i - 1] << 1;
                    break;
                }
                free[i]++;
            }
            for (var i = length + 1; i < 33 && free[i] >> 1 == code; i++)
            {
                code = free[i];
                free[i] = free[i - 1] << 1;
            }
        }
        if (count == 1)
        {
            // A book of one word: whatever stands there means it.
            _branches[0] = _branches[1] = ~only;
        }
    }

    private void Plant(uint code, int length, int word)
    {
        var branch = 0;
        for (var i = length - 1; i > 0; i--)
        {
            ref var next = ref _branches[(branch * 2) + (int)(code >> i & 1)];
            if (next == 0)
            {
                next = _branchCount++;
            }
            branch = next;
        }
        _branches[(branch * 2) + (int)(code & 1)] = ~word;
    }

    private int Follow(int start)
    {
        var branch = 0;
        for (var length = 1; length <= ShortWord; length++)
        {
            branch = _branches[(branch * 2) + (start >> (length - 1) & 1)];
            if (branch <= 0)
            {
                return branch < 0 ? length << 24 | ~branch : ~0;
            }
        }
        return ~branch;
    }

    private float[] ReadValues(ref BitReader bits, int words)
    {
        var kind = bits.Read(4);
        if (kind == 0)
        {
            return [];
        }
        if (kind > 2 || Dimensions == 0)
        {
            throw new InvalidDataException("A codebook has values of an unknown kind.");
        }
        float least = ReadFloat(ref bits), step = ReadFloat(ref bits);
        var size = bits.Read(4) + 1;
        var addsUp = bits.ReadFlag();
        var isGrid = kind == 1;
        var steps = new int[isGrid ? RootOf(words, Dimensions) : words * Dimensions];
        for (var i = 0; i < steps.Length; i++)
        {
            steps[i] = bits.Read(size);
        }
        var values = new float[words * Dimensions];
        for (var word = 0; word < words; word++)
        {
            var last = 0f;
            for (int i = 0, left = word; i < Dimensions; i++)
            {
                var at = (word * Dimensions) + i;
                var value = (steps[isGrid ? left % steps.Length : at] * step) + least + last;
                left /= steps.Length;
                last = addsUp ? value : 0;
                values[at] = value;
            }
        }
        return values;
    }

    private static float ReadFloat(ref BitReader bits)
    {
        var (value, power, isNegative) = (bits.Read(21), bits.Read(10), bits.ReadFlag());
        return MathF.ScaleB(isNegative ? -value : value, power - 788);
    }

    /// <summary>The greatest number whose power is no more than this.</summary>
    private static int RootOf(int number, int power)
    {
        var root = 0;
        while (Math.Pow(root + 1, power) <= number)
        {
            root++;
        }
        return root;
    }
}
