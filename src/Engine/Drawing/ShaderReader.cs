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

    public override Type[] Makes => [typeof(Shader)];

    public override object Read(AssetFile file, Type wanted)
    {
        var properties = new List<ShaderProperty>();
        var settings = new Dictionary<string, string>();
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
                catch (Exception exception) when (exception is FormatException or ArgumentException or IndexOutOfRangeException)
                {
                    throw new ContentException(file.Path, null, $"line {number}", $"\"{text}\" says nothing a shader knows", exception);
                }
            }
        }
        var blend = Enum.Parse<BlendMode>(settings.GetValueOrDefault("blend", "None"));
        var writesDepth = settings.GetValueOrDefault("depth", blend == BlendMode.None ? "write" : "read") == "write";
        return new Shader(file.Path[(file.Path.LastIndexOf('/') + 1)..], properties, blend, writesDepth)
        {
            Cull = Enum.Parse<CullMode>(settings.GetValueOrDefault("cull", "Back")),
            Queue = int.Parse(settings.GetValueOrDefault("queue", blend == BlendMode.None ? "2000" : "3000"), CultureInfo.InvariantCulture),
            TestsDepth = settings.GetValueOrDefault("depth") != "none",
            VertexCode = vertex.ToString(),
            SurfaceCode = surface.ToString(),
        };
    }

    private static void ReadLine(string[] words, List<ShaderProperty> properties, Dictionary<string, string> settings)
    {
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
            case "queue" or "blend" or "cull" or "depth":
                settings[words[0]] = words[1];
                break;
            default:
                throw new FormatException();
        }
    }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
