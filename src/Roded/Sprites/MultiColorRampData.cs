using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Debugging;

namespace Roded.Utilities;

/// <summary>One of several colourings of a picture.</summary>
[Serializable]
public class ColorRampData
{
    public string Name = "";

    /// <summary>Tells the shader which row of the texture to take; without a texture it is the colour itself.</summary>
    public Color VertexColor = Color.White;

    public ColorRampData()
    {
    }

    public ColorRampData(string name, Color color) => (Name, VertexColor) = (name, color);
}

/// <summary>Several colourings, all in one texture.</summary>
public class MultiColorRampData : SceneComponent
{
    private const string Tag = "MULTI_COLOR_RAMP";

    [Authored]
    private List<ColorRampData> m_ColorRampDataList = [];

    [Authored]
    private Texture m_ColorRampTexture;

    public List<ColorRampData> Ramps => m_ColorRampDataList;

    public Texture ColorRampTexture
    {
        get => m_ColorRampTexture;
        set => m_ColorRampTexture = value;
    }

    public int RampCount => m_ColorRampDataList.Count;

    public void AddColorRampData(string name, Color color) => AddColorRampData(new ColorRampData(name, color));

    public void AddColorRampData(ColorRampData ramp)
    {
        if (GetColorRampData(ramp.Name) is not null)
        {
            Devorni.LogError(Tag, $"Color ramp with name {ramp.Name} already exists!");
            return;
        }
        m_ColorRampDataList.Add(ramp);
    }

    public void Clear() => m_ColorRampDataList.Clear();

    /// <summary>Null when there is none of that name.</summary>
    public ColorRampData GetColorRampData(string name) => m_ColorRampDataList.Find(ramp => ramp.Name == name);

    public Color GetVertexColorForColorRamp(string name) => GetColorRampData(name)?.VertexColor ?? Color.White;
}
