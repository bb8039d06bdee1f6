using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Text;
using Engine.Assets;
using Engine.Content;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>
/// Reads shader files: first lines such as "color _Color #ffffff", "float _Sheen 0.2", "texture _MainTex white",
/// "queue 3000", "blend Alpha", "cull None", "depth read"; then "vertex:" and "surface:", each followed by GLSL.
/// </summary>
public sealed class ShaderReader : AssetReader
{
    public override string[] Endings => [".shader"];

    public override bool HasKeys => false;

    public override Type[] Makes => [typeof(Shader)];

    public override object Read(AssetFile file, Type wanted)
    {
        var properties = new List<ShaderProperty>();
        var settings = new Settings();
        StringBuilder vertex = new(), surface = new(), code = default!;
        var number = 0;
        foreach (var line in file.Text.Split('\n').Select(static line => line.TrimEnd()))
        {
            number++;
            if (line is "vertex:" or "surface:")
            {
                code = line == "vertex:" ? vertex : surface;
                // Mistakes in the code are then told with the line of this file.
                code.Append("#line ").Append(number + 1).Append('\n');
            }
            else if (code is not null)
            {
                code.Append(line).Append('\n');
            }
            else if (line.Trim() is { Length: > 0 } text && !text.StartsWith("//", StringComparison.Ordinal))
            {
                try
                {
                    ReadLine(text.Split(' ', StringSplitOptions.RemoveEmptyEntries), properties, settings);
                }
                catch (Exception exception) when (exception is FormatException or OverflowException or IndexOutOfRangeException)
                {
                    throw new ContentException(file.Path, null, $"line {number}", $"\"{text}\" says nothing a shader knows", exception);
                }
            }
        }
        var isSolid = settings.Blend == BlendMode.None;
        return new Shader(file.Path[(file.Path.LastIndexOf('/') + 1)..], properties, settings.Blend, (settings.Depth ?? (isSolid ? DepthUse.Write : DepthUse.Read)) == DepthUse.Write)
        {
            Cull = settings.Cull,
            Queue = settings.Queue ?? (isSolid ? 2000 : 3000),
            TestsDepth = settings.Depth != DepthUse.None,
            VertexCode = vertex.ToString(),
            SurfaceCode = surface.ToString(),
        };
    }

    private enum DepthUse
    {
        Write,
        Read,
        None,
    }

    private sealed class Settings
    {
        public BlendMode Blend;
        public CullMode Cull;
        public int? Queue;
        public DepthUse? Depth;
    }

    private static void ReadLine(string[] words, List<ShaderProperty> properties, Settings settings)
    {
        if (words.Length > 1 && properties.Exists(property => property.Name == words[1]))
        {
            throw new FormatException("A value has one line only.");
        }
        switch (words[0])
        {
            case "float":
                properties.Add(new ShaderProperty(words[1], ShaderProperty.Kinds.Float, new Vector4(Number(words[2]), 0), ""));
                break;
            case "color":
                properties.Add(new ShaderProperty(words[1], ShaderProperty.Kinds.Color, Color.TryParse(words[2], out var color) ? color : throw new FormatException(), ""));
                break;
            case "vector":
                properties.Add(new ShaderProperty(words[1], ShaderProperty.Kinds.Vector, new Vector4(Number(words[2]), Number(words[3]), Number(words[4]), Number(words[5])), ""));
                break;
            case "texture":
                properties.Add(new ShaderProperty(words[1], ShaderProperty.Kinds.Texture, default, words[2]));
                break;
            case "queue":
                settings.Queue = int.Parse(words[1], CultureInfo.InvariantCulture);
                break;
            case "blend":
                settings.Blend = Word<BlendMode>(words[1]);
                break;
            case "cull":
                settings.Cull = Word<CullMode>(words[1]);
                break;
            case "depth":
                settings.Depth = Word<DepthUse>(words[1]);
                break;
            default:
                throw new FormatException();
        }
    }

    // Its name, not its number.
    private static T Word<T>(string text) where T : struct, Enum
        => !char.IsLetter(text[0]) || !Enum.TryParse<T>(text, ignoreCase: true, out var value) ? throw new FormatException() : value;

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
