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
/// "queue 3000", "reach 26", "blend Alpha", "cull None", "depth read", "even"; then "vertex:" and "surface:", each followed by GLSL.
/// "like Clay" as the very first takes over all of another shader, whose surface function is then called likeSurface.
/// "even" is for a surface that shows nothing between the vertices of a triangle, and isn't taken over.
/// </summary>
public sealed class ShaderReader : AssetReader
{
    private const string Folder = "Shaders/";

    public override string[] Endings => [".shader"];

    public override bool HasKeys => false;

    public override Type[] Makes => [typeof(Shader)];

    public override object Read(AssetFile file, Type wanted)
    {
        var text = new ShaderFile();
        Read(file, text);
        var isSolid = text.Blend == BlendMode.None;
        return new Shader(file.Path[(file.Path.StartsWith(Folder, StringComparison.Ordinal) ? Folder.Length : 0)..], text.Properties, text.Blend,
            (text.Depth ?? (isSolid ? DepthUse.Write : DepthUse.Read)) == DepthUse.Write, text.Vertex.ToString(), text.Surface.ToString())
        {
            Cull = text.Cull,
            Queue = text.Queue ?? (isSolid ? 2000 : 3000),
            Reach = text.Reach,
            TestsDepth = text.Depth != DepthUse.None,
            IsEven = text.IsEven,
        };
    }

    private static void Read(AssetFile file, ShaderFile into)
    {
        var code = default(StringBuilder);
        var number = 0;
        foreach (var line in file.Text.Split('\n').Select(static line => line.TrimEnd()))
        {
            number++;
            if (line is "vertex:" or "surface:")
            {
                code = line == "vertex:" ? into.Vertex : into.Surface;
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
                    ReadLine(text.Split(' ', StringSplitOptions.RemoveEmptyEntries), into);
                }
                catch (Exception exception) when (exception is FormatException or OverflowException or IndexOutOfRangeException)
                {
                    throw new ContentException(file.Path, null, $"line {number}", $"\"{text}\" says nothing a shader knows", exception);
                }
            }
        }
    }

    private enum DepthUse
    {
        Write,
        Read,
        None,
    }

    private sealed class ShaderFile
    {
        public readonly List<ShaderProperty> Properties = [];
        public readonly StringBuilder Vertex = new();
        public readonly StringBuilder Surface = new();
        public string? Like;
        public BlendMode Blend;
        public CullMode Cull;
        public int? Queue;
        public float Reach = float.PositiveInfinity;
        public DepthUse? Depth;
        public bool IsEven;
    }

    private static void ReadLine(string[] words, ShaderFile file)
    {
        if (words.Length > 1 && file.Properties.Exists(property => property.Name == words[1]))
        {
            throw new FormatException("A value has one line only.");
        }
        switch (words[0])
        {
            case "like" when file is { Like: null, Properties.Count: 0 }:
                file.Like = words[1];
                var other = ContentFiles.Open(Folder + words[1], ".shader") ?? throw new FormatException($"There is no shader \"{words[1]}\".");
                file.Surface.Append("#define surface likeSurface\n");
                Read(other, file);
                file.Surface.Append("#undef surface\n");
                file.IsEven = false;
                break;
            case "float":
                file.Properties.Add(new ShaderProperty(words[1], ShaderProperty.Kinds.Float, new Vector4(Number(words[2]), 0), ""));
                break;
            case "color":
                file.Properties.Add(new ShaderProperty(words[1], ShaderProperty.Kinds.Color, Color.TryParse(words[2], out var color) ? color : throw new FormatException(), ""));
                break;
            case "vector":
                file.Properties.Add(new ShaderProperty(words[1], ShaderProperty.Kinds.Vector, new Vector4(Number(words[2]), Number(words[3]), Number(words[4]), Number(words[5])), ""));
                break;
            case "texture":
                file.Properties.Add(new ShaderProperty(words[1], ShaderProperty.Kinds.Texture, default, words[2]));
                break;
            case "queue":
                file.Queue = int.Parse(words[1], CultureInfo.InvariantCulture);
                break;
            case "reach":
                file.Reach = Number(words[1]);
                break;
            case "blend":
                file.Blend = Word<BlendMode>(words[1]);
                break;
            case "cull":
                file.Cull = Word<CullMode>(words[1]);
                break;
            case "even":
                file.IsEven = true;
                break;
            case "depth":
                file.Depth = Word<DepthUse>(words[1]);
                break;
            default:
                throw new FormatException();
        }
    }

    // Accepts only the name of the value, not its number.
    private static T Word<T>(string text) where T : struct, Enum
        => !char.IsLetter(text[0]) || !Enum.TryParse<T>(text, ignoreCase: true, out var value) ? throw new FormatException() : value;

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
