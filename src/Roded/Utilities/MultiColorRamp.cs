using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Utilities;

/// <summary>One of several colourings of a picture.</summary>
[Serializable]
public class ColorRampData
{
    public string Name;

    /// <summary>Tells the shader which row of the texture to take.</summary>
    public Color VertexColor;

    public ColorRampData()
    {
    }

    public ColorRampData(string name, Color color) => (Name, VertexColor) = (name, color);
}

/// <summary>Colours a picture anew by one of the ramps of a texture.</summary>
public class MultiColorRamp : SceneComponent
{
    public MultiColorRampData RampData
    {
        set { }
    }

    public int RampId { get; set; }

    public string RampName { get; set; }

    public ColorRampData CurrentRamp
    {
        set { }
    }

    public Shader ReplacementShader { get; set; }

    public string RampTextureProperty { get; set; }

    public void SetRampData(ColorRampData ramp)
    {
    }

    public void SetRamp(int id)
    {
    }

    public void SetRamp(string name)
    {
    }

    public virtual void Refresh()
    {
    }
}

/// <summary>Several ramps that share one texture.</summary>
public class MultiColorRampData : SceneComponent
{
    public List<ColorRampData> Ramps => [];

    public Texture ColorRampTexture { get; set; }

    public int RampCount => 0;

    public void AddColorRampData(string name, Color color)
    {
    }

    public void AddColorRampData(ColorRampData ramp)
    {
    }

    public void Clear()
    {
    }

    public ColorRampData GetColorRampData(string name) => null;

    public Color GetVertexColorForColorRamp(string name) => default;
}
