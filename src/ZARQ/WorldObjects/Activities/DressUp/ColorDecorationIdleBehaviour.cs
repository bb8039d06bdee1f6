/*
 * Lets the player recolour the beast with a pot and works out which colour the pot offers.
 * ActivateBehavior puts the pot back in its place, chooses the offer from the colour that the
 * beast wears and tints the pot with it. A tap, or a drop that the dress-up controller accepts,
 * goes through TriggerBehavior, which hands the offer over. A drop elsewhere leaves m_ItemDropped
 * set, and the next activation reads that flag to move on.
 */
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Extensions;

namespace ZARQ.WorldObjects;

/// <summary>A pot of colour beside the beast. A tap pours it out over it, and so does a finger that pulls it there; dropped elsewhere, it has the next colour.</summary>
public class ColorDecorationIdleBehaviour : WorldObjectDraggableBehaviour
{
    private const string MAT_COLOR_KEY = "_Color";

    [Authored]
    private DinoHintController m_DinoHintController;

    [Authored, Needed]
    private DinoDressupController m_DressupController;

    [Authored, Needed]
    private BoxCollider m_DecorationCollider;

    /// <summary>Else it is for the pattern.</summary>
    [Authored]
    private bool m_IsMainColor;

    /// <summary>
    /// Needs at least one colour: Offered indexes it and OfferNext divides by its count.
    /// ChooseOffer shuffles it in place.
    /// </summary>
    [Authored]
    private List<Color> m_RevolvingColors = [];

    [Authored]
    private ParticleEmitter m_SmokeSimple;

    /// <summary>Shows the colour that it has now.</summary>
    [Authored, Needed]
    private Renderer m_ColorRenderer;

    private bool m_ItemDropped;
    private Vector3 m_InitPosition;
    /// <summary>
    /// Remembered because OnTouchEnded detaches the smoke, and ChooseOffer has to hang it back.
    /// </summary>
    private Transform m_SmokeParticleParent;
    private Material m_Material;
    private int m_ColorCurrentIndex;

    private Transform Pot => CurrentWorldObject.Transform;

    private Color Offered => m_RevolvingColors[m_ColorCurrentIndex];

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_InitPosition = Pot.LocalPosition;
        m_SmokeParticleParent = IfAlive(m_SmokeSimple)?.Transform.Parent;
        // SetColor works on a copy, so the shared material keeps its colour. The copy belongs to
        // this behaviour, and Dispose destroys it.
        m_ColorRenderer.SharedMaterials[0] = m_Material = m_ColorRenderer.SharedMaterials[0].Copy();
    }

    public override void Dispose()
    {
        Destroy(m_Material);
        (m_Material, m_SmokeParticleParent) = (null, null);
        base.Dispose();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        Pot.LocalPosition = m_InitPosition;
        // Must come before SetColor, since it moves the index that Offered reads.
        ChooseOffer(m_DressupController.GetColor(m_IsMainColor));
        m_Material.SetColor(MAT_COLOR_KEY, Offered);
        IfAlive(m_DinoHintController)?.OnSelectionItemsActivated();
    }

    public override void SetPosition(Vector3 position)
    {
        base.SetPosition(position);
        IfAlive(m_DinoHintController)?.OnDragStarted();
    }

    public override void OnTouchEnded()
    {
        base.OnTouchEnded();
        if (m_DressupController.IsInDragCollider(m_DecorationCollider))
        {
            TriggerBehavior();
            return;
        }
        m_ItemDropped = true;
        if (Alive(m_SmokeSimple))
        {
            // Without a parent the smoke does not follow the pot when that is put back.
            m_SmokeSimple.Transform.SetParent(null);
            m_SmokeSimple.Play();
        }
        CurrentWorldObject.ForceEndCurrentState();
    }

    public override void OnTouchTapped()
    {
        base.OnTouchTapped();
        TriggerBehavior();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        // Read before the state ends, because an activation that follows from it could move the
        // index.
        var chosen = Offered;
        CurrentWorldObject.ForceEndCurrentState();
        m_DressupController.SetColor(chosen, m_IsMainColor, tryPlayVoAndSfx: true);
    }

    /// <summary>
    /// With red, green, blue and a beast in green: a missed drop of red steps to green, which is
    /// worn, and so on to blue. Without a drop, green is found at 1 and blue is offered as well.
    /// Black starts a newly shuffled round at 0; another colour that is not in the list leaves the
    /// index as it was.
    /// </summary>
    private void ChooseOffer(Color worn)
    {
        if (m_ItemDropped)
        {
            m_ItemDropped = false;
            if (Alive(m_SmokeSimple) && Alive(m_SmokeParticleParent))
            {
                m_SmokeSimple.Transform.SetParent(m_SmokeParticleParent);
                m_SmokeSimple.Transform.SetIdentity();
            }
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
