using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine.Assets;
using Engine.Objects;
using Engine.Sound;

namespace Engine.Films;

/// <summary>The sound of a film in one language.</summary>
/// <param name="Language">Three letters, as in "fre".</param>
public readonly record struct FilmSound(string Language, int Channels, int Frequency);

/// <summary>
/// Pictures one after the other with their sound, in one or more languages. They stay on the disk until somebody plays them:
/// this only knows where each lies.
/// </summary>
public sealed class Film : EngineObject
{
    /// <summary>Larger pictures would not fit into memory beside the game.</summary>
    private const int LongestSide = 4096;

    /// <summary>In seconds. All of a sound is unpacked into memory, however little of it is in the file.</summary>
    private const int Longest = 600;

    private const int HighestFrequency = 48000;

    private const double UsualPicture = 1 / 24.0;

    private readonly AssetFile _file;
    private readonly FilmTrack _pictures;
    private readonly FilmTrack[] _sounds;

    private Film(AssetFile file, FilmTrack pictures, FilmTrack[] sounds, double length)
    {
        (_file, _pictures, _sounds, Length) = (file, pictures, sounds, length);
        AudioTracks = [.. sounds.Select(static sound => new FilmSound(sound.Language, sound.Channels, sound.Frequency))];
    }

    public string Name { get; set; } = "";

    /// <summary>In pixels.</summary>
    public int Width => _pictures.Width;

    public int Height => _pictures.Height;

    public int PictureCount => _pictures.Blocks.Count;

    /// <summary>In seconds.</summary>
    public double Length { get; }

    public IReadOnlyList<FilmSound> AudioTracks { get; }

    /// <summary>Throws an <see cref="InvalidDataException"/> when there is nothing to see in it.</summary>
    public static Film FromFile(string name, byte[] file) => FromFile(name, new AssetFile(name, name, file));

    internal static Film FromFile(string name, AssetFile file)
    {
        using var stream = file.Open();
        var content = FilmFile.Read(stream);
        if (content.Pictures is not { Blocks.Count: > 0 } pictures)
        {
            throw new InvalidDataException("This film has no pictures that the game can show: they must be Motion JPEG.");
        }
        if (pictures.Width is < 1 or > LongestSide || pictures.Height is < 1 or > LongestSide)
        {
            throw new InvalidDataException($"The pictures of this film are {pictures.Width} by {pictures.Height} pixels large.");
        }
        var length = pictures.Blocks[^1].Time + (pictures.BlockLength > 0 ? pictures.BlockLength : UsualPicture);
        if (length is not (> 0 and <= Longest))
        {
            throw new InvalidDataException($"This film would last {length} seconds.");
        }
        return new Film(file, pictures, [.. content.Sounds.Where(static sound => sound is { Codec: FilmTrack.Vorbis, Channels: 1 or 2, Frequency: > 0 and <= HighestFrequency })], length) { Name = name };
    }

    /// <summary>The picture that shows at a time in seconds.</summary>
    public int PictureAt(double time)
    {
        int low = 0, high = _pictures.Blocks.Count - 1;
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            // Files count in milliseconds, so a picture may be written down half of one too late.
            if (_pictures.Blocks[middle].Time <= time + 0.001)
            {
                low = middle;
            }
            else
            {
                high = middle - 1;
            }
        }
        return low;
    }

    public double TimeOf(int picture) => _pictures.Blocks[Math.Clamp(picture, 0, _pictures.Blocks.Count - 1)].Time;

    /// <summary>Takes a moment: for other threads.</summary>
    internal SoundClip ReadSound(Stream file, int track) => SoundClip.FromOgg(Name, VorbisTrack.Join(file, _sounds[track], Length));

    internal Stream Open() => _file.Open();

    internal int SizeOf(int picture) => _pictures.Blocks[picture].Size;

    internal void ReadPacked(Stream file, int picture, Span<byte> into)
    {
        file.Position = _pictures.Blocks[picture].At;
        file.ReadExactly(into);
    }
}
