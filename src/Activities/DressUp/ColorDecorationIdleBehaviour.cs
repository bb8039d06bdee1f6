using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;

namespace ZARQ.WorldObjects;

/// <summary>
/// A pot of colour beside the beast. A tap pours it over the beast, and so does a finger that pulls it there; dropped elsewhere, it gets
/// the next colour.
/// </summary>
public class ColorDecorationIdleBehaviour : DressupItemBehaviour
{
    private const string MAT_COLOR_KEY = "_Color";

    [Authored, Needed]
    private DinoDressupController m_DressupController;

    /// <summary>Whether it is the main colour, and not that of the pattern.</summary>
    [Authored]
    private bool m_IsMainColor;

    [Authored]
    private List<Color> m_RevolvingColors = [];

    /// <summary>Shows the colour that it has now.</summary>
    [Authored, Needed]
    private Renderer m_ColorRenderer;

    private Material m_Material;
    private int m_ColorCurrentIndex;

    public override bool WaitsForFinger => m_DressupController.GetColor(m_IsMainColor) == Color.Black;

    protected override BaseDressupController Dressup => m_DressupController;

    private Color Offered => m_RevolvingColors[m_ColorCurrentIndex];

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_ColorRenderer.SharedMaterials[0] = m_Material = m_ColorRenderer.SharedMaterials[0].Copy();
    }

    public override void Dispose()
    {
        Destroy(m_Material);
        base.Dispose();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        ChooseOffer(m_DressupController.GetColor(m_IsMainColor));
        m_Material.SetColor(MAT_COLOR_KEY, Offered);
        ShowOffer();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        var chosen = Offered;
        CurrentWorldObject.ForceEndCurrentState();
        m_DressupController.SetColor(chosen, m_IsMainColor, tryPlayVoAndSfx: true);
    }

    protected override void OnDropped() => CurrentWorldObject.ForceEndCurrentState();

    private void ChooseOffer(Color worn)
    {
        if (TakeUpDropped())
        {
            OfferNext();
            if (Offered == worn)
            {
                OfferNext();
            }
        }
        else if (worn == Color.Black)
        {
            m_RevolvingColors.Shuffle();
            m_ColorCurrentIndex = 0;
        }
        else if (m_RevolvingColors.IndexOf(worn) is >= 0 and var found)
        {
            m_ColorCurrentIndex = found;
            OfferNext();
        }
    }

    private void OfferNext() => m_ColorCurrentIndex = (m_ColorCurrentIndex + 1) % m_RevolvingColors.Count;
}
