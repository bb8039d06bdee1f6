/*
 * Reads the spectra's values from a packet and adds them up in place. The constructor picks a
 * codebook for each class and round. Read splits the range into parts, learns the class of each
 * part through ReadClasses during the first round, and in every round lets Add read the words of
 * the book for that class. The classes stay in the caller's span between rounds, and the spectra
 * must be cleared beforehand, since values are only added.
 */
using System;
using System.IO;

namespace Engine.Sound.Vorbis;

/// <summary>The fine detail of the spectra, told in up to eight rounds of growing precision.</summary>
internal sealed class Residue
{
    private const int Rounds = 8;

    private readonly int _kind;
    private readonly int _begin;
    private readonly int _end;
    private readonly int _partSize;
    private readonly int _classes;
    private readonly Codebook _classBook;

    // For each class and round; null where a round adds nothing.
    private readonly Codebook?[] _books;

    public Residue(ref BitReader bits, Codebook[] books)
    {
        _kind = bits.Read(16);
        _begin = bits.Read(24);
        _end = bits.Read(24);
        _partSize = bits.Read(24) + 1;
        _classes = bits.Read(6) + 1;
        _classBook = books[bits.Read(8)];
        // Read divides by the dimensions of the class book, so 0 can't be let through.
        if (_kind > 2 || _classBook.Dimensions == 0)
        {
            throw new InvalidDataException("A residue is of an unknown kind.");
        }
        Span<int> rounds = stackalloc int[_classes];
        for (var i = 0; i < _classes; i++)
        {
            rounds[i] = bits.Read(3);
            // One bit for each round, the lowest for the first: 5 with a further 1 above it gives
            // 13, so rounds 0, 2 and 3 have books. These masks come for all classes before the
            // first book number.
            rounds[i] |= bits.ReadFlag() ? bits.Read(5) << 3 : 0;
        }
        _books = new Codebook?[_classes * Rounds];
        for (var i = 0; i < _books.Length; i++)
        {
            if ((rounds[i / Rounds] >> (i % Rounds) & 1) != 0)
            {
                _books[i] = books[bits.Read(8)];
                // A book with values also has at least one dimension, which Add divides by.
                if (_books[i]!.Values.Length == 0)
                {
                    throw new InvalidDataException("A residue needs a codebook with values.");
                }
            }
        }
    }

    /// <summary>Room for the classes of a packet's parts.</summary>
    public int ClassRoom(int channels, int length) => channels * ((length * channels / _partSize) + _classBook.Dimensions);

    /// <summary>Adds to the spectra of the channels that are told here.</summary>
    public void Read(ref BitReader bits, float[][] spectra, ReadOnlySpan<int> channels, ReadOnlySpan<bool> isTold, int length, Span<int> classes)
    {
        // The third kind takes the channels as one, their values in turn.
        var isWoven = _kind == 2;
        var isAnyTold = false;
        foreach (var channel in channels)
        {
            isAnyTold |= isTold[channel];
        }
        if (!isAnyTold)
        {
            // Nothing is told then, so no bits may be taken.
            return;
        }
        var voices = isWoven ? 1 : channels.Length;
        var size = isWoven ? length * channels.Length : length;
        var begin = Math.Min(_begin, size);
        // Only whole parts count. An end before the beginning gives none, and the loops below do
        // nothing.
        var parts = (Math.Min(_end, size) - begin) / _partSize;
        // Each voice has its own stretch of classes. ClassRoom adds one word's worth to it, as the
        // last word may tell classes beyond the last part.
        var room = classes.Length / voices;
        for (var round = 0; round < Rounds; round++)
        {
            for (var part = 0; part < parts; part++)
            {
                // One word gives the classes of several parts in a row, so it is read only at the
                // first of them, for all voices before any values.
                if (round == 0 && part % _classBook.Dimensions == 0)
                {
                    for (var voice = 0; voice < voices; voice++)
                    {
                        if ((isWoven || isTold[channels[voice]]) && !ReadClasses(ref bits, classes.Slice((voice * room) + part, _classBook.Dimensions)))
                        {
                            return;
                        }
                    }
                }
                for (var voice = 0; voice < voices; voice++)
                {
                    if ((isWoven || isTold[channels[voice]]) && _books[(classes[(voice * room) + part] * Rounds) + round] is { } book
                        && !Add(ref bits, book, spectra, isWoven ? channels : channels.Slice(voice, 1), begin + (part * _partSize)))
                    {
                        // What was added so far remains, only less precise.
                        return;
                    }
                }
            }
        }
    }

    private bool ReadClasses(ref BitReader bits, Span<int> classes)
    {
        // The classes are the digits of the word's number, the last one lowest: with 4 classes and
        // 2 dimensions, 7 gives 1 and 3. At the end of the packet the number is -1 and the loop is
        // passed over.
        var word = _classBook.Read(ref bits);
        for (var i = classes.Length - 1; i >= 0 && word >= 0; i--)
        {
            (word, classes[i]) = Math.DivRem(word, _classes);
        }
        return word >= 0;
    }

    // False at the end of the packet, which may come early.
    private bool Add(ref BitReader bits, Codebook book, float[][] spectra, ReadOnlySpan<int> channels, int at)
    {
        var (values, size) = (book.Values, book.Dimensions);
        // The first kind spreads the values of a word over the whole part.
        var words = _partSize / size;
        // With parts of 8 and 2 dimensions, word 1 goes to places 1 and 5 in the first kind, and
        // to 2 and 3 in the others.
        var (stride, jump) = _kind == 0 ? (words, 1) : (1, size);
        for (var i = 0; i < words; i++)
        {
            var word = book.Read(ref bits);
            if (word < 0)
            {
                return false;
            }
            for (var j = 0; j < size; j++)
            {
                // For two woven channels, 5 is place 2 of the second. With a single channel the
                // place stays as it is.
                var (place, channel) = Math.DivRem(at + (i * jump) + (j * stride), channels.Length);
                spectra[channels[channel]][place] += values[(word * size) + j];
            }
        }
        return true;
    }
}
