using System.Collections.Generic;

namespace Engine.Films;

/// <summary>One picture or piece of sound: when it comes, in seconds, and where it lies in the file.</summary>
internal readonly record struct FilmBlock(double Time, long At, int Size);

/// <summary>The pictures of a film file, or its sound in one language.</summary>
internal sealed class FilmTrack
{
    public const string Pictures = "V_MJPEG";
    public const string Vorbis = "A_VORBIS";

    /// <summary>Unpacked sound, as recordings have it: 16 bits, the lowest first.</summary>
    public const string PlainSound = "A_PCM/INT/LIT";

    public int Number { get; set; }
    public string Codec { get; set; } = "";

    /// <summary>Three letters, as in "fre". English where the file says nothing.</summary>
    public string Language { get; set; } = "eng";

    /// <summary>How long each block lasts, in seconds; 0 when the file doesn't say.</summary>
    public double BlockLength { get; set; }

    /// <summary>The data that the codec needs before the first block.</summary>
    public byte[] Heads { get; set; } = [];

    public int Width { get; set; }
    public int Height { get; set; }
    public int Channels { get; set; } = 1;
    public int Frequency { get; set; } = 8000;
    public List<FilmBlock> Blocks { get; } = [];
}
