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
public class TextReader : AssetReader
{
    public override string[] Endings => [".xml", ".txt", ".csv", ".bytes"];

    public override Type[] Makes => [typeof(TextAsset)];

    public override object Read(AssetFile file, Type wanted)
        => new TextAsset(file.Path[(file.Path.LastIndexOf('/') + 1)..], file.Text, file.Bytes);
}

/// <summary>Configurations and records; they may be called like the things they are about.</summary>
public sealed class JsonTextReader : TextReader
{
    public override string[] Endings => [".json"];

    public override bool HasKeys => false;
}
