using System;
using System.IO;
using Engine.Assets;
using Engine.Content;

namespace Engine.Films;

/// <summary>Makes films of Matroska files.</summary>
public sealed class FilmReader : AssetReader
{
    public override string[] Endings => [".mkv"];

    public override Type[] Makes => [typeof(Film)];

    /// <summary>A file beside the film with the same name describes how it is shown.</summary>
    public override bool HasKeys => false;

    public override object Read(AssetFile file, Type wanted)
    {
        try
        {
            return Film.FromFile(Path.GetFileName(file.Path), file);
        }
        catch (InvalidDataException exception)
        {
            throw new ContentException(file.FullPath, null, null, exception.Message, exception);
        }
    }
}
