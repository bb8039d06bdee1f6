using System;
using System.IO;
using Engine.Assets;
using Engine.Content;

namespace Engine.Paths;

/// <summary>Reads the ground to walk on that the content build has made.</summary>
public sealed class PathGridReader : AssetReader
{
    public const string Ending = ".paths";

    public override string[] Endings => [Ending];

    public override Type[] Makes => [typeof(PathGrid)];

    public override object Read(AssetFile file, Type wanted)
    {
        try
        {
            // Each game gets its own copy, as obstacles change it.
            var ground = Lasting.Get(file.FullPath, "Ground", () => PathGrid.Load(new MemoryStream(file.Bytes)));
            return Lasting.IsOn ? ground.Copy() : ground;
        }
        catch (InvalidDataException exception)
        {
            throw new ContentException(file.Path, null, null, exception.Message, exception);
        }
    }
}
