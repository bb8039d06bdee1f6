using System;
using Engine.Assets;
using Engine.Content;

namespace Engine.Drawing;

/// <summary>Reads textures for cameras to draw into: <c>{ "width": 640, "height": 360 }</c>.</summary>
public sealed class CanvasReader : AssetReader
{
    private const int LongestSide = 8192;

    public override string[] Endings => [".canvas.json"];

    public override Type[] Makes => [typeof(RenderTexture), typeof(Texture)];

    public override object Read(AssetFile file, Type wanted)
    {
        var json = TreeReader.Parse(file);
        return new RenderTexture(ReadSide("width"), ReadSide("height"), file.Path[(file.Path.LastIndexOf('/') + 1)..]);

        int ReadSide(string name)
            => json.TryGetProperty(name, out var side) && side.TryGetInt32(out var pixels) && pixels is > 0 and <= LongestSide
                ? pixels : throw new ContentException(file.Path, null, name, $"this must be a number of pixels up to {LongestSide}");
    }
}
