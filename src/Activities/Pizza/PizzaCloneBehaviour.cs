using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A copy of a pizza with the same sauce, which the pup eats in a close-up.</summary>
public class PizzaCloneBehaviour : WorldObjectBehavior
{
    internal const string PaintMap = "_PaintMap";

    [Authored, Needed]
    private Renderer m_FillingRenderer;

    [Authored, Needed]
    private Material m_FillingDrawMaterial;

    private Material _filling;

    public void SetRenderTexture(Texture texture)
    {
        Destroy(_filling);
        m_FillingRenderer.Material = _filling = m_FillingDrawMaterial.Copy();
        _filling.SetTexture(PaintMap, texture);
        _filling.SetFloat("_Blend", 1);
    }

    public override void Dispose()
    {
        Destroy(_filling);
        base.Dispose();
    }
}
