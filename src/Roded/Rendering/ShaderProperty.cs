/*
 * Keeps a shader property's name together with its numeric id, so that the object can be passed
 * wherever an int id is expected. Each setting of Name looks the id up again.
 */
using System;
using Engine.Content;
using Engine.Drawing;
using Engine.Objects;

namespace Roded.Rendering;

/// <summary>A shader's property by its name, with the number that stands for it.</summary>
[Serializable]
public sealed class ShaderProperty : IContentHooks
{
    [Authored]
    private string _name;

    private int _id;

    public ShaderProperty(string name)
    {
        ArgumentNullException.ThrowIfNull(name);
        Name = name;
    }

    // For content.
    private ShaderProperty()
    {
    }

    public string Name
    {
        get => _name;
        set
        {
            _name = value;
            _id = Shader.PropertyId(value);
        }
    }

    public static implicit operator int(ShaderProperty property) => property._id;

    public void BeforeWrite() => Name = _name;

    /// <summary>
    /// Goes through the setter because content fills the field _name, which alone would leave _id
    /// at 0.
    /// </summary>
    public void AfterRead() => Name = _name;
}
