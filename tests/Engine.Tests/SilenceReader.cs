// Says it itself, because the tests of the floors above compile this file too and have nullable annotations off.
#nullable enable
using System;
using System.Globalization;
using System.IO;
using System.Text;
using Engine.Assets;
using Engine.Sound;

namespace Engine.Tests;

/// <summary>Makes silent clips of files that hold their length in seconds.</summary>
public sealed class SilenceReader : AssetReader
{
    public override string[] Endings => [".silence"];

    public override Type[] Makes => [typeof(SoundClip)];

    public override object Read(AssetFile file, Type wanted)
        => new SoundClip(Path.GetFileName(file.Path), new float[(int)(float.Parse(Encoding.UTF8.GetString(file.Bytes), CultureInfo.InvariantCulture) * Mixer.Frequency)]);
}
