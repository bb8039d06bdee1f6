using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Drawing.Gl;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

public enum BlendMode
{
    /// <summary>Solid.</summary>
    None,

    /// <summary>Glass: by how solid it is.</summary>
    Alpha,

    /// <summary>Adds light to the picture behind.</summary>
    Add,

    /// <summary>Darkens the picture behind.</summary>
    Multiply,
}

/// <summary>The factor for a colour when it is mixed with the picture behind. Materials store the numbers.</summary>
public enum BlendFactor
{
    Zero = 0,
    One = 1,
    Behind = 2,
    Alpha = 5,
    OneMinusAlpha = 10,
}

public enum CullMode
{
    Back,
    Front,
    None,
}

/// <summary>A property of a shader's materials, with its default value.</summary>
internal sealed record ShaderProperty(string Name, ShaderProperty.Kinds Kind, Vector4 Default, string Texture)
{
    public enum Kinds
    {
        Float,
        Color,
        Vector,
        Texture,
    }

    /// <summary>Where it travels with each copy: which of the copy's vectors, and which of its parts. -1 for textures.</summary>
    public int Slot { get; set; } = -1;

    public int Part { get; set; }
}

/// <summary>How surfaces of a kind look: a file that adds properties and a surface function to the common light.</summary>
public sealed class Shader : EngineObject
{
    /// <summary>Vectors of numbers that each drawn copy can have of its own.</summary>
    internal const int Slots = 4;

    private static readonly Dictionary<string, int> s_ids = [];
    private static readonly List<string> s_names = [];

    internal Shader(string name, IReadOnlyList<ShaderProperty> properties, BlendMode blend, bool writesDepth, string vertexCode, string surfaceCode)
    {
        Name = name;
        (VertexCode, SurfaceCode) = (vertexCode, surfaceCode);
        // Asked for each thing in each picture.
        MovesVertices = vertexCode.Contains("void modify", StringComparison.Ordinal);
        HasHoles = surfaceCode.Contains("discard", StringComparison.Ordinal);
        Properties = properties.ToDictionary(static property => property.Name);
        Arrange(properties);
        foreach (var property in properties.Where(static property => property.Kind == ShaderProperty.Kinds.Texture))
        {
            // How often the picture repeats (x, y) and where it begins (z, w).
            var place = property.Name + "_ST";
            Properties[place] = new ShaderProperty(place, ShaderProperty.Kinds.Vector, new Vector4(1, 1, 0, 0), "");
        }

        // These every material has: it may turn from solid to glass while the game runs.
        var (source, destination) = FactorsOf(blend);
        AddNumber(Material.SourceBlend, (int)source);
        AddNumber(Material.DestinationBlend, (int)destination);
        AddNumber(Material.WritesDepth, writesDepth ? 1 : 0);
    }

    public string Name { get; }

    /// <summary>Values that every shader can read, by their names.</summary>
    internal static Dictionary<string, Vector4[]> Globals { get; } = [];
    internal static SortedSet<string> GlobalKeywords { get; } = [];

    internal Dictionary<string, ShaderProperty> Properties { get; }
    internal int Queue { get; init; } = 2000;

    /// <summary>In metres: from further away nothing of it is seen.</summary>
    internal float Reach { get; init; } = float.PositiveInfinity;
    internal CullMode Cull { get; init; }
    internal bool TestsDepth { get; init; } = true;

    /// <summary>Between the vertices of a triangle there is no more to see than at them, as long as no keyword adds it.</summary>
    internal bool IsEven { get; init; }

    /// <summary>The GLSL code for the vertices; the next property is the code for the surface.</summary>
    internal string VertexCode { get; }
    internal string SurfaceCode { get; }

    /// <summary>Throws the shadow of its mesh, as it is.</summary>
    internal bool ThrowsWholeShadow => !HasHoles && !MovesVertices && Cull == CullMode.Back;

    /// <summary>Its code changes the shape of a mesh, not only its colour.</summary>
    internal bool MovesVertices { get; }

    /// <summary>Parts of the surface may be left out.</summary>
    internal bool HasHoles { get; }

    /// <summary>By name as materials and code use it, or null.</summary>
    [AliveOrNull]
    public static Shader? Find(string name) => Resources.Load<Shader>("Shaders/" + name) ?? Resources.Load<Shader>(name);

    /// <summary>A number that stands for a property's name for the rest of the run.</summary>
    public static int PropertyId(string name)
    {
        if (!s_ids.TryGetValue(name, out var id))
        {
            s_ids[name] = id = s_names.Count;
            s_names.Add(name);
        }
        return id;
    }

    public static string PropertyName(int id) => s_names[id];

    /// <summary>Values that every shader can read.</summary>
    public static void SetGlobal(string property, Vector4 value)
    {
        if (!Globals.TryGetValue(property, out var values) || values.Length != 1)
        {
            Globals[property] = values = new Vector4[1];
        }
        values[0] = value;
    }

    public static void SetGlobal(string property, float value) => SetGlobal(property, new Vector4(value, 0));

    public static void SetGlobal(string property, Vector4[] values) => Globals[property] = values;

    /// <summary>All values of a global list; none when nobody has set it.</summary>
    public static IReadOnlyList<Vector4> GetGlobalList(string property) => Globals.GetValueOrDefault(property) ?? [];

    public static void SetGlobalKeyword(string keyword, bool on)
    {
        if (on ? GlobalKeywords.Add(keyword) : GlobalKeywords.Remove(keyword))
        {
            GlobalKeywordVersion++;
        }
    }

    /// <summary>Goes up when a keyword begins or ceases to count everywhere.</summary>
    internal static int GlobalKeywordVersion { get; private set; }

    internal static void Reset()
    {
        Globals.Clear();
        GlobalKeywords.Clear();
        GlobalKeywordVersion++;
    }

    internal static (BlendFactor Source, BlendFactor Destination) FactorsOf(BlendMode mode) => mode switch
    {
        BlendMode.Alpha => (BlendFactor.Alpha, BlendFactor.OneMinusAlpha),
        BlendMode.Add => (BlendFactor.Alpha, BlendFactor.One),
        BlendMode.Multiply => (BlendFactor.Behind, BlendFactor.Zero),
        _ => (BlendFactor.One, BlendFactor.Zero),
    };

    /// <summary>Whether it looks different with this keyword. No other needs a program of its own for it.</summary>
    internal bool AsksFor(string keyword)
        => Array.Exists([SurfaceCode, VertexCode, ShaderText.Light], code => code.Contains(keyword, StringComparison.Ordinal));

    private void AddNumber(string name, float value)
        => Properties[name] = new ShaderProperty(name, ShaderProperty.Kinds.Float, new Vector4(value, 0), "");

    // Colours and vectors need a slot each, numbers share one. If there aren't enough slots, each material is drawn separately.
    private static void Arrange(IReadOnlyList<ShaderProperty> properties)
    {
        var slot = 0;
        foreach (var property in properties.Where(static p => p.Kind is ShaderProperty.Kinds.Color or ShaderProperty.Kinds.Vector).Take(Slots))
        {
            property.Slot = slot++;
        }
        var part = 0;
        foreach (var property in properties.Where(static p => p.Kind == ShaderProperty.Kinds.Float).Take((Slots - slot) * 4))
        {
            (property.Slot, property.Part) = (slot + part / 4, part % 4);
            part++;
        }
    }
}
