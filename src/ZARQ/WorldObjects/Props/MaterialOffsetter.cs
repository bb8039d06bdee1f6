using Engine;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets the picture on a surface run, as on a conveyor or a stream, for all that look the same.</summary>
public class MaterialOffsetter : SceneComponent
{
    /// <summary>Widths and heights of the picture in a second.</summary>
    [Authored]
    protected Vector2 m_ScrollSpeed;

    [Authored]
    protected string m_TexturePropertyName = "_MainTex";

    private Vector2 m_CurrentOffset;
    private Material m_Material;

    public Vector2 ScrollSpeed
    {
        get => m_ScrollSpeed;
        set => m_ScrollSpeed = value;
    }

    protected override void OnCreated()
    {
        m_Material = IfAlive(GetComponent<Renderer>())?.SharedMaterials.Find(Alive);
        ComponentEnabled = Alive(m_Material) && m_Material.Has(m_TexturePropertyName);
    }

    protected override void OnFrame()
    {
        m_CurrentOffset += m_ScrollSpeed * Clock.Delta;
        IfAlive(m_Material)?.SetTextureOffset(m_TexturePropertyName, m_CurrentOffset);
    }
}
