using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>What stands in for a pizza while the pup eats it close up: it wears the same sauce.</summary>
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
