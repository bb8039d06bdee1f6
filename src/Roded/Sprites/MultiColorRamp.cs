/*
 * Applies one chosen colouring to the sprite or canvas graphic on the same object. The setters
 * find a ColorRampData by index, name or reference and lead to SetRampData, which calls Refresh if
 * the choice has changed. Refresh writes the colour to the picture, then gives its shared material
 * the replacement shader and the ramp texture, so these two reach whatever else uses that
 * material.
 */
using System;
using Engine.Drawing;
using Engine.Objects;
using Engine.Screen;
using Roded.Debugging;
using Roded.Sprites;

namespace Roded.Utilities;

/// <summary>Gives the picture beside it one of several colourings. They share a material: only the picture's colour differs.</summary>
public class MultiColorRamp : SceneComponent
{
    public const string NO_COLOR_RAMP = "No Color Ramp";

    private const string Tag = "MULTI_COLOR_RAMP";

    [Authored]
    private Shader m_ReplacementShader;

    [Authored]
    private string m_RampTextureProperty = "_RampTex";

    [Authored]
    private MultiColorRampData m_RampData;

    [Authored]
    private ColorRampData m_CurrentRamp;

    public MultiColorRampData RampData
    {
        set
        {
            if (m_RampData != value)
            {
                // The current colouring stays chosen even if the new data doesn't contain it.
                m_RampData = value;
                Refresh();
            }
        }
    }

    /// <summary>The index of the colouring; 0 if it isn't in the list.</summary>
    public int RampId
    {
        get => Alive(m_RampData) ? Math.Max(m_RampData.Ramps.IndexOf(m_CurrentRamp), 0) : 0;
        set => SetRamp(value);
    }

    public string RampName
    {
        get => m_CurrentRamp?.Name;
        set => SetRamp(value);
    }

    public ColorRampData CurrentRamp
    {
        get => m_CurrentRamp;
        set => SetRampData(value);
    }

    public Shader ReplacementShader
    {
        get => m_ReplacementShader;
        // Just stored: it takes effect at the next Refresh.
        set => m_ReplacementShader = value;
    }

    public string RampTextureProperty
    {
        get => m_RampTextureProperty;
        set => m_RampTextureProperty = value;
    }

    public void SetRampData(ColorRampData ramp)
    {
        // Compares references, so after editing the colour inside the current ramp, call Refresh
        // yourself.
        if (m_CurrentRamp != ramp)
        {
            m_CurrentRamp = ramp;
            Refresh();
        }
    }

    public void SetRamp(int id)
    {
        // With 3 colourings, 0 to 2 are accepted and other numbers are ignored.
        if (Alive(m_RampData) && id >= 0 && id < m_RampData.RampCount)
        {
            SetRampData(m_RampData.Ramps[id]);
        }
    }

    /// <summary>If there is no colouring of that name, the picture stays as it is.</summary>
    public void SetRamp(string name)
    {
        if (Alive(m_RampData))
        {
            // An unknown name falls back to the current colouring, which SetRampData then ignores
            // as unchanged. With none chosen yet, NO_COLOR_RAMP is tried.
            SetRampData(m_RampData.GetColorRampData(name) ?? m_CurrentRamp ?? m_RampData.GetColorRampData(NO_COLOR_RAMP));
        }
    }

    public virtual void Refresh()
    {
        if (m_CurrentRamp is not { } ramp)
        {
            return;
        }
        Material material;
        if (GetComponent<RodedSprite>() is { } sprite)
        {
            // Setting Color also overwrites the sprite's alpha, so the present alpha is put into
            // the new colour to keep a fade intact.
            sprite.Color = ramp.VertexColor with { A = sprite.Alpha };
            material = GetComponent<MeshRenderer>() is { SharedMaterials: [var first, ..] } ? first : null;
        }
        else if (GetComponent<Graphic>() is { } picture)
        {
            picture.Color = ramp.VertexColor with { A = picture.Color.A };
            material = picture.Material;
        }
        else
        {
            return;
        }
        if (!Alive(material))
        {
            return;
        }
        // Once the shared material has the shader, this is skipped, and so is the warning.
        if (Alive(m_ReplacementShader) && material.Shader != m_ReplacementShader)
        {
            Devorni.LogWarning(Tag, $"TO IMPROVE PERFORMANCE, consider setting default shader of material {material.Name} to {m_ReplacementShader.Name}");
            material.Shader = m_ReplacementShader;
        }
        if (IfAlive(m_RampData)?.ColorRampTexture is { } texture && Alive(texture))
        {
            material.SetTexture(m_RampTextureProperty, texture);
        }
    }
}
