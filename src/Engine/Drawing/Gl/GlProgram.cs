using System;
using System.Collections.Generic;
using System.Linq;
using System.Text;
using Engine.Numbers;
using Silk.NET.OpenGL;

namespace Engine.Drawing.Gl;

/// <summary>The purposes for which a shader is used. Each combination has a program of its own.</summary>
[Flags]
internal enum DrawFor
{
    Picture = 0,
    Skinned = 1,
    Outline = 2,
    Shadow = 4,
    Canvas = 8,

    /// <summary>Shadows fall on it.</summary>
    Shadowed = 16,

    /// <summary>Throws its shadow without holes, so that nobody need look at its surface.</summary>
    Whole = 32,

    /// <summary>All copies have the same numbers. This saves work for each triangle on computers without a graphics card.</summary>
    Alike = 64,

    /// <summary>No characters are in the picture, so there are no contact shadows.</summary>
    Untouched = 128,

    /// <summary>Many meshes that stay as they are, in one call.</summary>
    Together = 256,
}

/// <summary>A shader as the graphics card runs it.</summary>
internal sealed unsafe class GlProgram
{
    private readonly GL _gl;
    private readonly uint _name;
    private readonly Dictionary<string, int> _places = [];

    public GlProgram(GL gl, string what, string vertex, string fragment)
    {
        _gl = gl;
        _name = gl.CreateProgram();
        uint v = Compile(what, ShaderType.VertexShader, vertex), f = Compile(what, ShaderType.FragmentShader, fragment);
        gl.AttachShader(_name, v);
        gl.AttachShader(_name, f);
        gl.LinkProgram(_name);
        if (gl.GetProgram(_name, ProgramPropertyARB.LinkStatus) == 0)
        {
            throw new InvalidOperationException($"{what}: {gl.GetProgramInfoLog(_name).Trim()}");
        }
        gl.DeleteShader(v);
        gl.DeleteShader(f);
    }

    /// <summary>The number of program changes in this frame.</summary>
    public static int Uses { get; set; }

    /// <summary>The frame in which it got the values that all share.</summary>
    public int SharedIn { get; set; } = -1;

    /// <summary>Puts a shader of content together with the common light.</summary>
    public static GlProgram Make(GL gl, Shader shader, IEnumerable<string> keywords, DrawFor use)
    {
        var words = keywords.ToList();
        // Where the processor draws, light at the vertices is much less work than at each dot. But shadows and a shader's other keywords need that.
        var isEven = shader.IsEven && words is ["LOW_END_DEVICE"] && (use & (DrawFor.Untouched | DrawFor.Shadowed | DrawFor.Shadow)) == DrawFor.Untouched;
        if (isEven)
        {
            words.Add("EVEN");
        }
        var head = new StringBuilder("#version 330 core\n");
        foreach (var keyword in words.Concat(Enum.GetValues<DrawFor>().Where(flag => flag != DrawFor.Picture && use.HasFlag(flag))
            .Select(static flag => flag == DrawFor.Shadow ? "DEPTH" : flag.ToString().ToUpperInvariant())))
        {
            head.Append("#define ").Append(keyword).Append(" 1\n");
        }
        if (shader.Cull == CullMode.Back && !use.HasFlag(DrawFor.Outline))
        {
            head.Append("#define FRONT 1\n");
        }
        head.Append(ShaderText.Common);
        var surface = Default(shader.SurfaceCode, "surface", "inout Surface s") + shader.SurfaceCode + "\n" + ShaderText.Look;
        var vertex = head + ShaderText.Vertex + Properties(shader, "i_slot") + Default(shader.VertexCode, "modifyVertex", "inout vec3 position, inout vec3 normal")
            + Default(shader.VertexCode, "modifyWorld", "inout vec3 position, inout vec3 normal") + Default(shader.VertexCode, "tint", "inout vec4 color")
            + shader.VertexCode + "\n" + (isEven ? ShaderText.Light + surface : "") + ShaderText.VertexMain;
        var fragment = head + (isEven ? ShaderText.EvenFragment : ShaderText.Fragment + ShaderText.Light + Properties(shader, "v_slot") + surface + ShaderText.FragmentMain);
        return new GlProgram(gl, shader.Name, vertex, fragment);
    }

    /// <summary>For canvases there is no light. The surface code is "vec4 flatColor(vec4 color, vec2 uv, vec2 extra)".</summary>
    public static GlProgram MakeFlat(GL gl, Shader shader, IEnumerable<string> keywords)
    {
        var fragment = new StringBuilder("#version 330 core\n");
        foreach (var keyword in keywords)
        {
            fragment.Append("#define ").Append(keyword).Append(" 1\n");
        }
        fragment.Append("in vec2 v_uv;\nin vec2 v_extra;\nin vec4 v_color;\nout vec4 o_color;\nuniform sampler2D u_texture;\nuniform float u_time;\n");
        foreach (var property in shader.Properties.Values)
        {
            fragment.Append($"uniform {(property.Kind switch { ShaderProperty.Kinds.Texture => "sampler2D", ShaderProperty.Kinds.Float => "float", _ => "vec4" })} {property.Name};\n");
        }
        fragment.Append(shader.SurfaceCode).Append("\nvoid main() { o_color = flatColor(v_color, v_uv, v_extra); }\n");
        return new GlProgram(gl, shader.Name, ShaderText.FlatVertex, fragment.ToString());
    }

    public void Use()
    {
        _gl.UseProgram(_name);
        Uses++;
    }

    public void Set(string name, float value)
    {
        if (PlaceOf(name) is var place and >= 0)
        {
            _gl.Uniform1(place, value);
        }
    }

    public void Set(string name, int value) => SetUnit(name, value);

    public void SetUnit(string name, int unit)
    {
        if (PlaceOf(name) is var place and >= 0)
        {
            _gl.Uniform1(place, unit);
        }
    }

    public void Set(string name, Vector3 value)
    {
        if (PlaceOf(name) is var place and >= 0)
        {
            _gl.Uniform3(place, value.X, value.Y, value.Z);
        }
    }

    public void Set(string name, Vector4 value)
    {
        if (PlaceOf(name) is var place and >= 0)
        {
            _gl.Uniform4(place, value.X, value.Y, value.Z, value.W);
        }
    }

    public void Set(string name, ReadOnlySpan<Vector4> values)
    {
        if (PlaceOf(name) is var place and >= 0 && values.Length > 0)
        {
            fixed (Vector4* first = values)
            {
                _gl.Uniform4(place, (uint)values.Length, (float*)first);
            }
        }
    }

    public void Set(string name, in Projection value)
    {
        if (PlaceOf(name) is var place and >= 0)
        {
            fixed (Projection* first = &value)
            {
                _gl.UniformMatrix4(place, 1, false, (float*)first);
            }
        }
    }

    private static string Properties(Shader shader, string slots)
    {
        var text = new StringBuilder();
        foreach (var property in shader.Properties.Values)
        {
            if (property.Kind == ShaderProperty.Kinds.Texture)
            {
                text.Append($"uniform sampler2D {property.Name};\n");
            }
            else if (property.Slot < 0)
            {
                text.Append($"uniform {(property.Kind == ShaderProperty.Kinds.Float ? "float" : "vec4")} {property.Name};\n");
            }
            else
            {
                text.Append($"#define {property.Name} {slots}{property.Slot}{(property.Kind == ShaderProperty.Kinds.Float ? "." + "xyzw"[property.Part] : "")}\n");
            }
        }
        return text.ToString();
    }

    private static string Default(string code, string function, string arguments)
        => code.Contains("void " + function, StringComparison.Ordinal) ? "" : $"void {function}({arguments}) {{ }}\n";

    private uint Compile(string what, ShaderType type, string text)
    {
        var shader = _gl.CreateShader(type);
        _gl.ShaderSource(shader, text);
        _gl.CompileShader(shader);
        return _gl.GetShader(shader, ShaderParameterName.CompileStatus) != 0
            ? shader
            : throw new InvalidOperationException($"{what}: {_gl.GetShaderInfoLog(shader).Trim()}");
    }

    private int PlaceOf(string name)
    {
        if (!_places.TryGetValue(name, out var place))
        {
            _places[name] = place = _gl.GetUniformLocation(_name, name);
        }
        return place;
    }
}
