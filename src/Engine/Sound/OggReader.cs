/*
 * Makes sound clips of .ogg files through SoundClip.FromOgg, which reads the header here and
 * leaves unpacking for later.
 */
using System;
using System.IO;
using Engine.Assets;
using Engine.Content;

namespace Engine.Sound;

/// <summary>Makes clips of Ogg files.</summary>
public sealed class OggReader : AssetReader
{
    public override string[] Endings => [".ogg"];

    public override Type[] Makes => [typeof(SoundClip)];

    public override object Read(AssetFile file, Type wanted)
    {
        try
        {
            return SoundClip.FromOgg(Path.GetFileName(file.Path), file);
        }
        catch (InvalidDataException exception)
        {
            // The message from the header check doesn't name the file, so its path is added.
            throw new ContentException(file.FullPath, null, null, exception.Message, exception);
        }
    }
}
