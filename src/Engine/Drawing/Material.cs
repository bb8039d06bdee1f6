using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>How surfaces of a kind look: a file that adds properties and a surface function to the common light.</summary>
public sealed class Shader : EngineObject
{
    public string Name { get; init; } = "";

    /// <summary>By name as materials and code use it, or null.</summary>
    public static Shader? Find(string name) => null;

    /// <summary>A number that stands for a property's name for the rest of the run.</summary>
    public static int PropertyId(string name) => 0;

    /// <summary>Values that every shader can read.</summary>
    public static void SetGlobal(string property, Vector4 value)
    {
    }

    public static void SetGlobal(string property, Vector4[] values)
    {
    }

    public static void SetGlobalKeyword(string keyword, bool on)
    {
    }
}

/// <summary>A shader with its values. Renderers share materials unless they ask for a copy of their own.</summary>
public sealed class Material : EngineObject
{
    public Material(Shader? shader) => Shader = shader;

    public string Name { get; set; } = "";

    public Shader? Shader { get; set; }

    /// <summary>Lower ones are drawn first: 2000 for solid things, 3000 for see-through ones.</summary>
    public int RenderQueue { get; set; } = 2000;

    public IReadOnlyCollection<string> Keywords => [];

    public bool Has(string property) => false;
    public float GetFloat(string property) => 0;
    public void SetFloat(string property, float value)
    {
    }

    public Color GetColor(string property) => Color.White;
    public void SetColor(string property, Color value)
    {
    }

    public Vector4 GetVector(string property) => default;
    public void SetVector(string property, Vector4 value)
    {
    }

    public Texture? GetTexture(string property) => null;
    public void SetTexture(string property, Texture? value)
    {
    }

    public Vector2 GetTextureOffset(string property) => default;
    public void SetTextureOffset(string property, Vector2 value)
    {
    }

    public Vector2 GetTextureScale(string property) => Vector2.One;
    public void SetTextureScale(string property, Vector2 value)
    {
    }

    public void SetKeyword(string keyword, bool on)
    {
    }

    public Material Copy() => new(Shader) { Name = Name, RenderQueue = RenderQueue };
}
