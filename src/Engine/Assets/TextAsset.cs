using System;

namespace Engine.Assets;

/// <summary>A text file as it stands: configurations, string tables, the screen flow.</summary>
public sealed class TextAsset(string name, string text, byte[] bytes)
{
    public string Name { get; } = name;
    public string Text { get; } = text;
    public byte[] Bytes { get; } = bytes;
}

/// <summary>Makes texts of the files that only the game itself can read.</summary>
public sealed class TextReader : AssetReader
{
    public override string[] Endings => [".json", ".xml", ".txt", ".csv", ".bytes"];

    public override Type[] Makes => [typeof(TextAsset)];

    public override object Read(AssetFile file, Type wanted)
        => new TextAsset(file.Path[(file.Path.LastIndexOf('/') + 1)..], file.Text, file.Bytes);
}
